import type { ContainerNode } from '#engine/nodes/ContainerNode';

export enum BingoCellHorizontalAlignment {
  Left,
  Right,
}
export enum BingoCellVerticalAlignment {
  Up,
  Down,
}
/** The side of its cell to which a tooltip reaches. */
export class BingoCellTooltipAlignment {
  constructor(
    readonly horizontalAlignment = BingoCellHorizontalAlignment.Left,
    readonly verticalAlignment = BingoCellVerticalAlignment.Up,
  ) {}
}

/** The figure never flies to the left, so it takes the rising diagonal from its last cell. */
const exceptionalLines = [[4, 7, 10, 13]];

interface LineEnd {
  readonly cellId: number;
  readonly flyingPegasusHolder: ContainerNode;
}
/** Where the figure of a completed line starts and lands. */
export class BingoLineFlight {
  readonly startDestination: ContainerNode;
  readonly finishDestination: ContainerNode;

  constructor(first: LineEnd, last: LineEnd) {
    const isReversed = exceptionalLines.some((line) => line.includes(first.cellId) && line.includes(last.cellId));
    this.startDestination = (isReversed ? last : first).flyingPegasusHolder;
    this.finishDestination = (isReversed ? first : last).flyingPegasusHolder;
  }
}
