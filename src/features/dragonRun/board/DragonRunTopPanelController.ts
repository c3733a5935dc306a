import { UiController } from '#app/ui/controllers/UiController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { IPlainIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import type { DragonRunCheckpointInfo, DragonRunProgress } from '../dragonRunModels';
import {
  type DragonRunMainScreenUiControl,
  DragonRunMilestoneScaleHolderUiControl,
  DragonRunRedSackUiControl,
} from './dragonRunControls';

/** The way through all boards of a round, with the prizes at their ends. */
export class DragonRunTopPanelController extends UiController {
  private readonly controlFactory = inject(IUiControlFactory);
  private readonly icons = injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());
  private milestones: {
    readonly info: DragonRunCheckpointInfo;
    readonly holder: DragonRunMilestoneScaleHolderUiControl;
  }[] = [];
  private progress: DragonRunProgress | undefined;

  constructor(private readonly view: DragonRunMainScreenUiControl) {
    super();
  }

  /** This amount is in coins. */
  get totalReward(): number {
    return this.progress?.totalReward.getCoinsAmountExt() ?? 0;
  }

  /** Called again, it shows the next round. */
  async setInitialPanelStateAsync(progress: DragonRunProgress) {
    const isNewRound = progress.round !== this.progress?.round;
    this.progress = progress;
    if (isNewRound) await whenAll([this.showSackAsync(), this.showMilestonesAsync()]);
    this.setPosition(progress.absolutePosition);
  }

  setPosition(absolutePosition: number) {
    this.view.nodes.progressBar.numeric.value = this.shareOf(absolutePosition);
    for (const { info, holder } of this.milestones) holder.setReached(absolutePosition >= info.tileNumber);
  }

  private async showSackAsync() {
    const { sackHolder } = this.view.nodes;
    const place = { token: this.disposeToken };
    const sack = await this.controlFactory.createAndInitializeAsync(DragonRunRedSackUiControl, place);
    await this.icons.buildIconsAsync(sack.nodes.totalRewardHolder, this.progress!.totalReward);
    sackHolder.setSingleChild(sack.rootNode);
  }

  private async showMilestonesAsync() {
    const { milestonesHolder } = this.view.nodes;
    for (const { holder } of this.milestones) holder.dispose();
    this.milestones = await whenAll(
      this.progress!.milestones.map(async (info) => {
        const place = { parent: milestonesHolder, token: this.disposeToken };
        const holder = await this.controlFactory.createAndInitializeAsync(
          DragonRunMilestoneScaleHolderUiControl,
          place,
        );
        const { container } = holder;
        container.transformModel.x =
          this.shareOf(info.tileNumber) * milestonesHolder.boundingRect.width - container.boundingRect.width / 2;
        await this.icons.buildIconsAsync(holder.scaleNode, info.milestoneRewards);
        return { info, holder };
      }),
    );
  }

  private shareOf(absolutePosition: number) {
    return absolutePosition / Math.max(1, (this.progress?.totalTilesCount ?? 0) - 1);
  }
}
