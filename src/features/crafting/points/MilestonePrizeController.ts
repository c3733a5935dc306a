import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { type PaidPrize, UntoldPrizes } from '../../common/rewards/collecting/UntoldPrizes';
import { IRewardsReader } from '../../common/rewards/IRewardsReader';

export const milestoneTitle = 'Milestone!';

/** Tells what a milestone of the cooking points has paid. The server has booked it. */
export class MilestonePrizeController extends UiController {
  private readonly rewardsReader = inject(IRewardsReader);
  private readonly rewardsPresenter = inject(IRewardsPresenter);
  private readonly untold = inject(UntoldPrizes);

  constructor(private readonly prize: PaidPrize) {
    super();
  }

  protected override async onStartAsync() {
    const { screen: context, stopToken: token } = this;
    const { id, title, rewards } = this.prize;
    const won = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards);
    const onRead = () => this.untold.end(id);
    await this.rewardsPresenter.showAsync(won, { title, isBooked: true, context, token, onRead });
  }
}
