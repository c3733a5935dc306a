import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, record, transient } from '#core/records/fields';
import { ExtraPickBalance } from '../extraPicks/ExtraPickBalance';
import { SkuReward } from '../rewards/SkuReward';
import type { SkuRewards } from '../rewards/SkuRewards';

export enum MemoryGameItemState {
  CLOSED = 0,
  OPENED = 1,
  MATCHED = 2,
}
export const MemoryGameItemStateTools = enumTools('MemoryGameItemState', MemoryGameItemState);

export class MemoryGamePrizeInfo {
  /** Cards with the same id match. */
  prizeId = int();
  jackpot = false;
  rewards = list(SkuReward, []);
}

export class MemoryGameItem {
  position = int();
  state = enumOf(MemoryGameItemStateTools, MemoryGameItemState.CLOSED);
  /** None while the card is closed. */
  prizeInfo = record(MemoryGamePrizeInfo);
}

export class MemoryBoardGameInfoDto {
  gameId = int();
  /** The board that is played now, counted from 1, and its cards. */
  boardId = int();
  items = list(MemoryGameItem, []);
  /** Each board has its grand prize. */
  boardsRewards = list(list.of(SkuReward), []);
  /** The same, once the game's service has read them. */
  boardsRewardModels = transient<SkuRewards[]>([]);
  extraPickBalance = record(ExtraPickBalance);
}

export class BoardMemoryGamePickResponse {
  pickedItem = record(MemoryGameItem);
  /** What the pick has paid: nothing unless it completes a match. */
  rewards = list(SkuReward, []);
  /** The next board is laid out. */
  boardFinished = false;
  extraPickBalance = record(ExtraPickBalance);
}
