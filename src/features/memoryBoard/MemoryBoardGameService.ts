import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { IBoardMemoryGameApi } from '#framework/api/boardGames/BoardMemoryGameApi';
import { IRewardsReader } from '../common/rewards/IRewardsReader';

export class MemoryBoardGameService {
  private readonly api = inject(IBoardMemoryGameApi);
  private readonly rewardsReader = inject(IRewardsReader);

  async getBoardMemoryGameInfoAsync(gameId: number, token: CancellationToken) {
    const info = await this.api.getGameInfoAsync(gameId, token);
    info.boardsRewardModels = await whenAll(
      info.boardsRewards.map((rewards) => this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards)),
    );
    return info;
  }
}
export { MemoryBoardGameService as IMemoryBoardGameService };
