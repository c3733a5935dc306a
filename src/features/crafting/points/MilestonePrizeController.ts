import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import type { SkuReward } from '#framework/api/rewards/SkuReward';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { IRewardsReader } from '../../common/rewards/IRewardsReader';

export const milestoneTitle = 'Milestone!';

/** Tells what a milestone of the cooking points has paid. The server has booked it. */
export class MilestonePrizeController extends UiController {
  private readonly rewardsReader = inject(IRewardsReader);
  private readonly rewardsPresenter = inject(IRewardsPresenter);

  constructor(private readonly granted: readonly SkuReward[]) {
    super();
  }

  protected override async onStartAsync() {
    const { screen: context, stopToken: token } = this;
    const rewards = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(this.granted);
    await this.rewardsPresenter.showAsync(rewards, { title: milestoneTitle, isBooked: true, context, token });
  }
}
