import type { BingoDaubResult as DaubAnswer } from '#framework/api/album/albumRecords';
import { LuckyItemAssetsImages } from '#framework/enums/LuckyItemAssetsImages';

/** What came of daubing one cell of the bingo board. */
export class BingoDaubResult<Reward = unknown> {
  readonly cellId: number;
  readonly cardId: number;
  readonly bingoLines: number[][];

  constructor(
    { cellId, cardId, completedBingoLines }: DaubAnswer,
    readonly daubReward?: Reward,
  ) {
    this.cellId = cellId;
    this.cardId = cardId;
    this.bingoLines = completedBingoLines?.map((line) => [...line]) ?? [];
  }

  toString() {
    return JSON.stringify(this);
  }
}

export class LuckyItemTexts {
  constructor(
    readonly findNewItem: string,
    readonly powerToSwitchItem: string,
    readonly switchButtonText: string,
  ) {}
}

export class LuckyItemCardContent<Card = unknown> {
  readonly starsMultiplier: number;
  readonly images: ReadonlyMap<LuckyItemAssetsImages, string>;

  constructor(
    readonly cardData: Card,
    readonly switchButtonText: string,
    starsMultiplier: number,
    switchButtonImage: string,
    frameImage: string,
  ) {
    this.starsMultiplier = Math.trunc(starsMultiplier);
    this.images = new Map([
      [LuckyItemAssetsImages.SwitchButtonImage, switchButtonImage],
      [LuckyItemAssetsImages.FrameImage, frameImage],
    ]);
  }
}
