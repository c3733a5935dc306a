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
