import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { UnseenTurn } from '../../common/UnseenTurn';
import { IScratchCardApi, type ScratchCardReward, type ScratchItemType } from './ScratchCardApi';

/** What lies under the squares, as the server tells it. */
export class ScratchCardDataProvider {
  readonly lastScratch = new UnseenTurn('ScratchCard', (id, userCardId: string, type: ScratchItemType) =>
    this.api.scratchAsync(userCardId, type, id),
  );
  private readonly api = inject(IScratchCardApi);

  allRewardsReceivedAsync(userCardId: string, type: ScratchItemType, token?: CancellationToken) {
    return this.api.allRewardsReceivedAsync(userCardId, type, token);
  }
  async scratchAsync(userCardId: string, type: ScratchItemType): Promise<ScratchCardReward> {
    const reward = await this.lastScratch.playAsync(userCardId, type);
    // What the whole card has paid is still to be shown.
    if (!reward.won) this.lastScratch.end();
    return reward;
  }
  /** The prize of the next square of that type which the player has not scratched. */
  async getNextMissingRewardAsync(userCardId: string, type: ScratchItemType, token?: CancellationToken) {
    return (await this.api.getNextMissingRewardAsync(userCardId, type, token)).amount;
  }
}
export { ScratchCardDataProvider as IScratchCardDataProvider };
