import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IScratchCardApi, type ScratchCardReward, type ScratchItemType } from './ScratchCardApi';

/** What lies under the squares, as the server tells it. */
export class ScratchCardDataProvider {
  private readonly api = inject(IScratchCardApi);

  allRewardsReceivedAsync(userCardId: string, type: ScratchItemType, token?: CancellationToken) {
    return this.api.allRewardsReceivedAsync(userCardId, type, token);
  }
  /** It asks twice, and takes no token, because what the server has paid must arrive. */
  scratchAsync(userCardId: string, type: ScratchItemType): Promise<ScratchCardReward> {
    const id = newGuid();
    const ask = () => this.api.scratchAsync(userCardId, type, id);
    return ask().catch(ask);
  }
  /** Of the next square of that type which the player has not scratched. */
  async getNextMissingRewardAsync(userCardId: string, type: ScratchItemType, token?: CancellationToken) {
    return (await this.api.getNextMissingRewardAsync(userCardId, type, token)).amount;
  }
}
export { ScratchCardDataProvider as IScratchCardDataProvider };
