import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IRewardsPresenter } from '../../common/rewards/collecting/RewardsPresenter';
import { IRewardsReader } from '../../common/rewards/IRewardsReader';
import { ICraftingDataProvider } from '../data/CraftingDataProvider';
import type { CraftResult } from '../data/craftingModels';

/** Tells what a dish has paid whose answer was lost, or which the player has left before all its prizes were shown. */
export class LastDishTeller {
  private readonly craftingDataProvider = inject(ICraftingDataProvider);
  private readonly rewardsReader = inject(IRewardsReader);
  private readonly rewardsPresenter = inject(IRewardsPresenter);
  private unseen: CraftResult | undefined;

  /** It comes before the trucks are read, since the server may book the dish only now. */
  async recallAsync() {
    this.unseen = await this.craftingDataProvider.lastCraft.recallAsync();
  }
  async tellAsync(context: IViewContext, token: CancellationToken) {
    const { unseen } = this;
    if (!unseen) return;
    this.unseen = undefined;
    const rewards = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(unseen.granted);
    token.throwIfCancellationRequested();
    this.craftingDataProvider.lastCraft.end();
    await this.rewardsPresenter.showAsync(rewards, { title: 'From your last dish', context, token, isBooked: true });
  }
}
