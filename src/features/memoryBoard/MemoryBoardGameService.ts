import { inject } from '#core/di/inject';
import { FormatException } from '#core/errors';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { IBoardMemoryGameApi } from '#framework/api/boardGames/BoardMemoryGameApi';
import { type MemoryGameItem, MemoryGameItemState } from '#framework/api/boardGames/memoryBoardRecords';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import {
  MemoryBoardGameBoardModel,
  MemoryBoardGameItem,
  MemoryBoardGameItemReward,
  MemoryBoardGamePickInfo,
} from './memoryBoardModels';

export class MemoryBoardGameService {
  private readonly api = inject(IBoardMemoryGameApi);
  private readonly rewardsReader = inject(IRewardsReader);
  /** It is kept after a failure, so that the server books a second try only once. */
  private pickId = newGuid();
  private isSecondTry = false;

  async getBoardMemoryGameInfoAsync(gameId: number, token: CancellationToken) {
    const info = await this.api.getGameInfoAsync(gameId, token);
    info.boardsRewardModels = await whenAll(
      info.boardsRewards.map((rewards) => this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards)),
    );
    return info;
  }
  async getBoardAsync(gameId: number, token: CancellationToken) {
    const info = await this.getBoardMemoryGameInfoAsync(gameId, token);
    const items = await whenAll(info.items.map((item) => this.toItemAsync(item)));
    // This board already shows a pick whose answer was lost.
    this.pickId = newGuid();
    this.isSecondTry = false;
    const { boardId, boardsRewardModels, extraPickBalance } = info;
    const grandPrize = boardsRewardModels[boardId - 1];
    return new MemoryBoardGameBoardModel(gameId, boardId, items, grandPrize, extraPickBalance?.totalExtraPicksCount);
  }
  /** Takes no token, because a prize that the server has booked must arrive. A second try may tell of the first one's card. */
  async pickAsync({ gameId, boardId }: MemoryBoardGameBoardModel, position: number) {
    const { isSecondTry } = this;
    this.isSecondTry = true;
    const answer = await this.api.pickAsync(gameId, position, boardId, this.pickId);
    if (!answer.pickedItem) throw new FormatException('The pick has no card');
    const [item, rewards] = await whenAll([
      this.toItemAsync(answer.pickedItem),
      this.rewardsReader.getSkuRewardsFromBenefitsAsync(answer.rewards),
    ]);
    this.pickId = newGuid();
    this.isSecondTry = false;
    const isMatch = item.state === MemoryGameItemState.MATCHED;
    // The answer to the first try is as old as that try, and the player may have bought picks since.
    const { extraPickBalance } = isSecondTry ? await this.api.getGameInfoAsync(gameId).catch(() => answer) : answer;
    const picksLeft = extraPickBalance?.totalExtraPicksCount ?? 0;
    return new MemoryBoardGamePickInfo(rewards, item, isMatch, answer.boardFinished, picksLeft);
  }

  private async toItemAsync({ position, state, prizeInfo }: MemoryGameItem) {
    if (!prizeInfo) return new MemoryBoardGameItem(position, state);
    const rewards = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(prizeInfo.rewards);
    return new MemoryBoardGameItem(position, state, MemoryBoardGameItemReward.from(prizeInfo, rewards));
  }
}
export { MemoryBoardGameService as IMemoryBoardGameService };
