import type { FtuePathRewardParams } from '#app/ftue/FtuePathMilestoneHandler';
import { FtuePathReadyController } from '#app/ftue/FtuePathReadyController';
import { StageResultBase } from '#app/stages/params/StageResultBase';
import { SubStageBase } from '#app/stages/SubStageBase';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IRewardsPresenter } from '../common/rewards/collecting/RewardsPresenter';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import { ftuePathFallbackPopup } from './FtuePath.scene';
import { FtuePathService } from './FtuePathService';

/** Claims the reward of a milestone and hands it over. */
export class FtuePathRewardSubStage extends SubStageBase<FtuePathRewardParams> {
  private readonly service = inject(FtuePathService);
  private readonly gate = inject(FtuePathReadyController);
  private readonly balance = inject(IBalanceController);
  private readonly reader = inject(IRewardsReader);
  private readonly presenter = inject(IRewardsPresenter);

  protected override async onStartAsync() {
    using _ = this.balance.holdBalance();
    const paid = await this.service.claimAsync(this.parameters.missionIndex);
    const isLast = !this.service.current?.isPathEnabled;
    await this.presenter.showAsync(await this.reader.getSkuRewardsFromBenefitsAsync(paid), {
      title: isLast ? 'Path complete!' : 'Milestone!',
      context: this.viewContext,
      token: this.cancellationToken,
    });
    // The server has switched the path off, and the other panels may have their place.
    if (isLast) await this.gate.refreshAsync();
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
