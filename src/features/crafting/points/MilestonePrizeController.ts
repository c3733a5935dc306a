import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';

/** Tells what a milestone of the cooking points has paid. The server has booked it. */
export class MilestonePrizeController extends UiController {
  private readonly rewardsPresenter = inject(IRewardsPresenter);

  constructor(private readonly rewards: SkuRewards) {
    super();
  }
  protected override async onStartAsync() {
    const { screen: context, stopToken: token } = this;
    await this.rewardsPresenter.showAsync(this.rewards, { title: 'Milestone!', isBooked: true, context, token });
  }
}
