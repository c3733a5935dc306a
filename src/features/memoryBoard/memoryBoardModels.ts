import type { MemoryGameItemState, MemoryGamePrizeInfo } from '#framework/api/boardGames/memoryBoardRecords';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';

export enum MemoryItemRewardType {
  None,
  Coins,
  Jackpot,
}

export class MemoryBoardGameItemReward {
  constructor(
    readonly rewardType = MemoryItemRewardType.None,
    /** Cards with the same id match. */
    readonly prizeId = 0,
    readonly skuRewards = new SkuRewards(),
  ) {}

  static from({ jackpot, prizeId }: MemoryGamePrizeInfo, skuRewards: SkuRewards) {
    const { None, Coins, Jackpot } = MemoryItemRewardType;
    return new MemoryBoardGameItemReward(
      jackpot ? Jackpot : skuRewards.containsCoins() ? Coins : None,
      prizeId,
      skuRewards,
    );
  }
}

export class MemoryBoardGameItem {
  constructor(
    readonly position: number,
    readonly state: MemoryGameItemState,
    /** None while the card is closed. */
    readonly reward?: MemoryBoardGameItemReward,
  ) {}
}

export class MemoryBoardGameBoardModel {
  constructor(
    readonly gameId = 0,
    readonly boardId = 0,
    readonly items: readonly MemoryBoardGameItem[] = [],
    /** The current grand prize. */
    readonly gameRewardModel = new SkuRewards(),
    readonly extraPicksAmount = 0,
  ) {}
}

/** What a pick returned. */
export class MemoryBoardGamePickInfo {
  /** Whoever hands the rewards to the player sets it first, so that nobody does it again. */
  isCollected = false;
  /** After a lost answer the balance may have the coins already. */
  isBooked = false;

  constructor(
    /** What the match pays; nothing without one. */
    readonly rewards: SkuRewards,
    readonly pickedItem: MemoryBoardGameItem,
    readonly isMatch: boolean,
    /** The next board is laid out. */
    readonly isBoardFinished: boolean,
    /** The picks that are left. */
    public extraPicksAmount: number,
  ) {}
}

export enum MemoryBoardGameWalkthroughTrigger {
  BeforePick,
  AfterPick,
  BeforeRefill,
  RefillComplete,
  ScreenCta,
}

export enum ForceOpenMemoryBoardPPState {
  /** A pick has brought no match, and there is none left. */
  NoMatch,
}
