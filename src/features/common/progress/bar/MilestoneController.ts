import type { UiController } from '#app/ui/controllers/UiController';
import { ViewController } from '#app/ui/controllers/ViewController';
import { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { IPlainIconFactory, injectIconBuilder } from '../../rewards/icons/iconKinds';
import { commaForm } from '../../rewards/texts/rewardTexts';
import { BingeBarMilestoneUiControl } from './bingeBarControls';
import type { MilestoneParams } from './milestoneModels';

export interface IMilestoneController extends UiController {
  setCompleted(isCompleted: boolean): void;
}

/** Shows one milestone at its place along the canvas, with its rewards and its target. */
export class MilestoneController extends ViewController<BingeBarMilestoneUiControl> implements IMilestoneController {
  private readonly icons = injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());

  constructor(protected readonly params: MilestoneParams) {
    super({ view: BingeBarMilestoneUiControl });
  }

  get isFinal() {
    return this.params.positionOffsetPercent === 1;
  }

  /** The last one is the goal of the bar, and gets no tick. */
  setCompleted(isCompleted: boolean) {
    const state = this.isFinal ? 'Final' : isCompleted ? 'Completed' : 'Open';
    this.view.nodes.milestoneStates.postStateMachineEvent(state);
  }

  protected override async onInitializeAsync() {
    const { rootNode, nodes } = this.view;
    const { positionOffsetPercent, milestoneTarget } = this.params;
    rootNode.transformModel.x =
      positionOffsetPercent * (this.canvas?.boundingRect.width ?? 0) - rootNode.boundingRect.width / 2;
    nodes.targetTxt.text = commaForm(milestoneTarget);
    await this.setRewardIconAsync();
  }

  /** Asked again, it builds only what could not be had before. */
  async setRewardIconAsync() {
    const { iconHolder } = this.view.nodes;
    if (iconHolder.children.length) return;
    await this.icons.buildIconsAsync(iconHolder, this.params.skuRewards, {
      size: BenefitIconSize.Small,
      maxCount: 2,
      token: this.disposeToken,
    });
  }
}
