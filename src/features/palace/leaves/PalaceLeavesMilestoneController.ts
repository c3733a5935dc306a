import { ViewController } from '#app/ui/controllers/ViewController';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import type { IMilestoneController } from '../../common/progress/bar/MilestoneController';
import type { MilestoneParams } from '../../common/progress/bar/milestoneModels';
import { IPlainIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import { PalaceLeavesMilestoneUiControl } from './leavesControls';

/** A prize on the bar of the leaves. The last one is a wheel. */
export class PalaceLeavesMilestoneController
  extends ViewController<PalaceLeavesMilestoneUiControl>
  implements IMilestoneController
{
  private readonly icons = injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());

  constructor(private readonly params: MilestoneParams) {
    super({ view: PalaceLeavesMilestoneUiControl, errors: PalaceExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { rootNode, nodes } = this.view;
    const { positionOffsetPercent, skuRewards } = this.params;
    const { width = 0 } = this.canvas?.boundingRect ?? {};
    rootNode.transformModel.x = positionOffsetPercent * width - rootNode.boundingRect.width / 2;
    await this.icons.buildIconsAsync(nodes.iconHolder, skuRewards, {
      size: BenefitIconSize.Small,
      maxCount: 1,
      token: this.disposeToken,
    });
  }

  setCompleted(isCompleted: boolean) {
    this.view.nodes.milestoneStates.postStateMachineEvent(isCompleted ? 'Completed' : 'Open');
  }

  playWheelAppearingAnimationAsync(token: CancellationToken) {
    return this.view.wheelStates_Appear_Async(token);
  }

  playWheelDisappearingAnimationAsync(token: CancellationToken) {
    return this.view.wheelStates_Out_Async(token);
  }
}
