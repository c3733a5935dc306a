import { ValueRecord } from '#core/records/ValueRecord';
import { Point } from '#engine/graphics/math/Point';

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
}

export class ReelCellPosition extends ValueRecord {
  constructor(
    public reelIndex = 0,
    public rowIndex = 0,
  ) {
    super();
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
