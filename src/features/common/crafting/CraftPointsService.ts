import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { IBundlesService } from '../bundles/BundlesService';
import { IRewardsReader } from '../rewards/IRewardsReader';
import {
  CraftPointsInitEvent,
  CraftPointsProgressModel,
  CraftPointsRewardEvent,
  type CraftPointsType,
  type CraftPointsUserState,
} from './craftPoints';
import { CraftPointsApi } from './CraftPointsApi';

/** Reads the craft points, and from the first read on turns the server's pushes about them into messages. */
export class CraftPointsService extends MessageListenerBase {
  private readonly api = inject(CraftPointsApi);
  private readonly events = inject(IEventAggregator);
  private readonly bundles = inject(IBundlesService);
  private readonly rewardsReader = inject(IRewardsReader);
  protected readonly onSubscribe = pushes({
    'CraftPoints.Init': [CraftPointsInitEvent, this.announce],
    'CraftPoints.Reward': [CraftPointsRewardEvent, this.announce],
  });

  getCraftPointsUserStateAsync(type: CraftPointsType, token?: CancellationToken) {
    this.subscribe();
    return this.api.getCraftPointsUserStateAsync(type, token);
  }

  /** Reads what the milestones hold, for a bar to show. */
  async convertToProgressModelAsync(state: CraftPointsUserState) {
    const { balance, milestones = [], round, remainingTimerMillis } = state;
    const bundles = await this.bundles.getBundlesWithResultAsync(milestones.map(({ rewardBundle }) => rewardBundle));
    const { from, rewards } = state instanceof CraftPointsRewardEvent ? state : { from: balance, rewards: [] };
    return new CraftPointsProgressModel(
      balance,
      milestones.map(({ target, rewardBundle }) => ({
        target,
        skuRewards: bundles.find(({ id }) => id === rewardBundle)?.rewards ?? new SkuRewards(),
      })),
      round,
      from,
      remainingTimerMillis,
      await this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards),
    );
  }

  private announce(message: CraftPointsInitEvent | CraftPointsRewardEvent) {
    this.events.sendMessage(message);
  }
}
export { CraftPointsService as ICraftPointsService };
