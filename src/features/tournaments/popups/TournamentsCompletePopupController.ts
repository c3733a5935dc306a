import { inject } from '#core/di/inject';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { rewardsOfUnitsAsync } from '../../common/bottomPanel/rewardsOfUnits';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { IFormulaIconFactory, injectFormulaBuilder } from '../../common/rewards/icons/iconKinds';
import { IRewardsReader } from '../../common/rewards/IRewardsReader';
import type { TournamentRewardInfo } from '../data/tournamentModels';
import { showRewardFormulaAsync } from './showRewardFormula';
import { TournamentsCompletePopupUiControl } from './tournamentPopupControls';
import { tournamentsPopup } from './TournamentsPopupControllerBase';

/** Tells how a tournament has ended, and hands over the prize. Its result tells whether that has happened. */
export class TournamentsCompletePopupController extends tournamentsPopup(TournamentsCompletePopupUiControl) {
  private readonly bonusService = inject(IBonusService);
  private readonly rewardFormulaBuilder = injectFormulaBuilder(IFormulaIconFactory);
  private readonly balanceController = inject(IBalanceController);
  private readonly reader = inject(IRewardsReader);
  private readonly presenter = inject(IRewardsPresenter);

  constructor(private readonly rewardInfo: TournamentRewardInfo) {
    super();
  }

  protected async initializeAdditionalScreenInfoAsync() {
    const { rank, score, rewards } = this.rewardInfo;
    this.view.defaultResult = false;
    this.view.showPlace(rank, score);
    await this.showRewards(rewards);
    this.servePresses(this.view.collectClicked, this.collectAsync, 'Could not collect the prize of the tournament');
  }

  async showRewards(rewards: SkuRewards) {
    await showRewardFormulaAsync(this.rewardFormulaBuilder, rewards, this.view.nodes.prizeHolder, this.disposeToken);
  }

  private async collectAsync() {
    const { view, bonusService, reader } = this;
    using _ = this.balanceController.holdBalance();
    view.collectBtn_Dis();
    const units = await this.bonusService.collectBonusWithFullRewardsAsync(this.rewardInfo.bonusId);
    if (units.length) {
      const rewards = await rewardsOfUnitsAsync(reader, units).catch(() => new SkuRewards());
      await this.presenter.collectAsync(rewards, view.nodes.prizeHolder);
      return view.close(true);
    }
    bonusService.resetBonusCache();
    view.collectBtn_Up();
    const waiting = await bonusService.getTournamentRewardsAsync();
    if (waiting.some(({ bonusId }) => bonusId === this.rewardInfo.bonusId)) {
      throw new Error('The prize was not collected');
    }
    view.close(false); // It was collected elsewhere.
  }
}
