import type { XBlastGameItemType } from '#framework/api/boardGames/xBlastRecords';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';

export class XBlastBoardInfo {
  constructor(
    readonly id = 0,
    readonly cycleId = 0,
    readonly skuFinalRewards = new SkuRewards(),
  ) {}
}

export class XBlastGameItem {
  constructor(
    readonly position: number,
    readonly type: XBlastGameItemType,
    readonly skuRewards: SkuRewards,
  ) {}
}

export class XBlastBoardModel {
  constructor(
    readonly info = new XBlastBoardInfo(),
    readonly assetId = 0,
    readonly isLastBoard = false,
    readonly itemsCount = 0,
    readonly uncoveredItems: readonly XBlastGameItem[] = [],
    public extraPicksAmount = 0,
  ) {}
}

export class XBlastPickItemModel {
  constructor(
    readonly item: XBlastGameItem,
    readonly extraPickUsed: boolean,
    /** The picks that are left. */
    public extraPicksAmount: number,
  ) {}
}
