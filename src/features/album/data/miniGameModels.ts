import type { BingoDaubResult as DaubAnswer } from '#framework/api/album/albumRecords';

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
