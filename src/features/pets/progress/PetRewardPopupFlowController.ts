import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { NO_CLAIM } from '#framework/api/pets/petRecords';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { IPetDataProvider } from '../data/PetClubProgressProvider';
import type { PetClaimedRewardPopupControllerParams } from './petRewardModels';

/** Shows the prizes of one milestone. They are booked. */
export class PetRewardPopupFlowController extends UiController {
  private readonly provider = inject(IPetDataProvider);
  private readonly presenter = inject(IRewardsPresenter);

  constructor(protected readonly params: PetClaimedRewardPopupControllerParams) {
    super();
  }
  protected override async onStartAsync() {
    const granted = this.params.claimedRewardModel.claimedRewards.filter(({ id }) => id !== NO_CLAIM);
    for (const reward of granted) {
      const rewards = await this.provider.getSkuRewardsOfAsync(reward);
      await this.presenter.showAsync(rewards, {
        title: 'Yummy!',
        context: this.viewContext,
        token: this.stopToken,
        isBooked: true,
      });
    }
  }
}
