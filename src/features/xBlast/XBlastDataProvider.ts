import { inject } from '#core/di/inject';
import { FormatException } from '#core/errors';
import { newGuid } from '#core/guid';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { XBlastGameItem as ItemRecord } from '#framework/api/boardGames/xBlastRecords';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import { XBlastApi } from './XBlastApi';
import { XBlastBoardInfo, XBlastBoardModel, XBlastPickItemModel } from './xBlastModels';
import { XBlastGameItem } from './xBlastModels';

export class XBlastDataProvider {
  private readonly api = inject(XBlastApi);
  private readonly rewardsReader = inject(IRewardsReader);
  /** It is kept after a failure, so that the server books a second try only once. */
  private pickId = newGuid();
  private isSecondTry = false;
  private gameId = 0;

  async getBoardAsync(gameId: number, token: CancellationToken) {
    const { board, assetId, lastBoard, itemsCount, items, extraPickBalance } = await this.api.getBoardAsync(
      gameId,
      token,
    );
    if (!board) throw new FormatException('XBlast has no board');
    const [finalRewards, uncovered] = await whenAll([
      this.rewardsReader.getSkuRewardsFromBenefitsAsync(board.finalRewards),
      whenAll(items.map((item) => this.toItemAsync(item))),
    ]);
    // This board already shows a pick whose answer was lost.
    this.pickId = newGuid();
    this.isSecondTry = false;
    this.gameId = gameId;
    const info = new XBlastBoardInfo(board.id, board.cycleId, finalRewards);
    return new XBlastBoardModel(
      info,
      assetId,
      lastBoard,
      itemsCount,
      uncovered,
      extraPickBalance?.totalExtraPicksCount,
    );
  }
  async getPickBalanceAsync(gameId: number, token: CancellationToken) {
    return (await this.api.getBoardAsync(gameId, token)).extraPickBalance;
  }
  /** Takes no token, because a prize that the server has booked must arrive. A second try may tell of the first one's item. */
  async pickAsync(position: number) {
    const { isSecondTry } = this;
    this.isSecondTry = true;
    const answer = await this.api.pickAsync(position, this.pickId);
    const { item, extraPickUsed } = answer;
    if (!item) throw new FormatException('The pick has no item');
    const picked = await this.toItemAsync(item);
    this.pickId = newGuid();
    this.isSecondTry = false;
    // The answer to the first try is as old as that try, and the player may have bought picks since.
    const { extraPickBalance } = isSecondTry ? await this.api.getBoardAsync(this.gameId).catch(() => answer) : answer;
    return new XBlastPickItemModel(picked, extraPickUsed, extraPickBalance?.totalExtraPicksCount ?? 0);
  }

  private async toItemAsync({ position, type, rewards }: ItemRecord) {
    return new XBlastGameItem(position, type, await this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards));
  }
}
export { XBlastDataProvider as IXBlastDataProvider };
