import { ValueRecord } from '#core/records/ValueRecord';
import { Point } from '#engine/graphics/math/Point';
import { Size } from '#engine/graphics/math/Size';

export const BIG_ICON = 'BIG_ICON';

/** An icon that covers a block of cells. */
export class BigIcon {
  constructor(
    public id = 0,
    /** Its upper left cell: x is the reel and y the line. */
    public position = new Point(),
    /** It is measured in reels and lines. */
    public size = new Size(),
    /** It selects the controller. */
    public type = BIG_ICON,
  ) {}
}

export class BigIconModel {
  position = new Point();
  size = new Size();
  iconId = 0;
  multiplier = 0;
  additionalIcons: IconCoordinate[] = [];
  stackIcons: IconCoordinate[] = [];

  get isValid() {
    return this.size.width !== 0 || this.size.height !== 0;
  }
}

export class IconCoordinate extends ValueRecord {
  constructor(
    public iconId = 0,
    public reelId = 0,
    public rowId = 0,
    public ordinalNumber = 0,
  ) {
    super();
  }

  override toString() {
    return `Id: ${this.iconId}, coord: (${this.reelId};${this.rowId})`;
  }
}
