import { ValueRecord } from '#core/records/ValueRecord';
import { Point } from '#engine/graphics/math/Point';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { IReelEngine } from '../engine/IReelEngine';

/** An icon in a cell. Whether it is animated does not count for equality. */
export class IconIndex extends ValueRecord {
  constructor(
    public reel = 0,
    public line = 0,
    public drawableIndex = 0,
    public isAnimated = true,
  ) {
    super();
  }

  get asPoint() {
    return new Point(this.reel, this.line);
  }

  override equalsUntyped(other: unknown) {
    if (!(other instanceof IconIndex)) return false;
    return other.reel === this.reel && other.line === this.line && other.drawableIndex === this.drawableIndex;
  }
}

/** In both points, x is the reel and y the line. */
export class IconMove extends ValueRecord {
  constructor(
    public iconId = 0,
    public source = new Point(),
    public target = new Point(),
  ) {
    super();
  }

  toIconIndex() {
    return new IconIndex(this.source.x, this.source.y, this.iconId);
  }
}

export class IconCell extends ValueRecord {
  constructor(
    public drawIndex = 0,
    public column = 0,
    public row = 0,
  ) {
    super();
  }
}

export class ReelCellPosition extends ValueRecord {
  constructor(
    public reelIndex = 0,
    public rowIndex = 0,
  ) {
    super();
  }
}

export class ReelCellHolder {
  constructor(
    public reel = 0,
    public line = 0,
    public holder: AbstractNode,
  ) {}
}

export class ReelIconPosition {
  constructor(
    public reelId: number,
    public lineId: number,
    public iconId: number,
    public reelCount: number,
  ) {}

  /** Cells are numbered row by row. */
  get position() {
    return this.lineId * this.reelCount + this.reelId;
  }
}

/** `state` is the icon of the cell. */
export class PositionState {
  constructor(
    public reel: number,
    public state: number,
    public line: number,
  ) {}
}

export class ReelDepthEntry {
  constructor(
    public reel: number,
    public depth: number,
    public type: number,
  ) {}
}

/** An icon that covers the lines of a column from the start to the end. */
export class ColumnIconSpan {
  constructor(
    public column: number,
    public startLine: number,
    public endLine: number,
    public iconIndex: number,
  ) {}
}

export class IconAnimationRef {
  constructor(
    public reelNumber: number,
    public iconPosition: number,
    public iconIndex: number,
    public animationNumber: number,
  ) {}
}

export class ReelEngineRef extends ValueRecord {
  constructor(
    public index = 0,
    public engine: IReelEngine,
  ) {
    super();
  }
}

export class EngineIndexEntry extends ValueRecord {
  constructor(
    public engineIndex = 0,
    public engine: IReelEngine,
  ) {
    super();
  }
}

export class MiniVezavLayout {
  constructor(
    public reelsWithoutMiniVezav: number,
    public firstMiniSlotIndex: number,
  ) {}
}
