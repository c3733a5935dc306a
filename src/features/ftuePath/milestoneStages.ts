import type { FtuePathRewardParams } from '#app/ftue/FtuePathMilestoneHandler';
import { FtuePathReadyController } from '#app/ftue/FtuePathReadyController';
import { StageResultBase } from '#app/stages/params/StageResultBase';
import { SubStageBase } from '#app/stages/SubStageBase';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IRewardsPresenter } from '../common/rewards/collecting/RewardsPresenter';
import { ftuePathFallbackPopup } from './FtuePath.scene';
import { FtuePathService } from './FtuePathService';

/** Claims the reward of a milestone and hands it over. */
export class FtuePathRewardSubStage extends SubStageBase<FtuePathRewardParams> {
  private readonly service = inject(FtuePathService);
  private readonly gate = inject(FtuePathReadyController);
  private readonly balance = inject(IBalanceController);
  private readonly presenter = inject(IRewardsPresenter);

  protected override async onStartAsync() {
    using _ = this.balance.holdBalance();
    const showAsync = (rewards: SkuRewards, token: CancellationToken, isBooked: boolean) => {
      const title = this.service.current?.isPathEnabled ? 'Milestone!' : 'Path complete!';
      return this.presenter.showAsync(rewards, { title, context: this.viewContext, token, isBooked });
    };
    await this.service.claimAsync(this.parameters.missionIndex, showAsync, this.cancellationToken);
    // The server has switched the path off, and the other panels may have their place.
    if (!this.service.current?.isPathEnabled) await this.gate.refreshAsync();
    return new StageResultBase();
  }
}

export class FtuePathFallbackPopup extends ui(PopupV3Layout, ftuePathFallbackPopup) {
  override initializeComponents() {
    this.nodes.okBtn.clicked.add(this.dismiss, this);
  }
}

/** Tells the player that a reward could not be fetched, and is kept. */
export class FtuePathFallbackSubStage extends SubStageBase {
  private readonly controlFactory = inject(IUiControlFactory);

  protected override createScreenAsync() {
    return this.controlFactory.createAndInitializeAsync(FtuePathFallbackPopup, { token: this.cancellationToken });
  }
}
