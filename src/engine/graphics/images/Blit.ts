import { ArgumentException } from '#core/errors';
import { Point } from '../math/Point';
import { Rectangle } from '../math/Rectangle';
import type { IRectangle } from '../math/RectangleBase';
import type { IPoint } from '../math/Vector2D';
import type { DataBlock } from './DataBlock';

export class Blit {
  /** Cuts a copy down to what both sides hold, moving `destination` along. False when nothing is left. */
  static clip(
    source: IRectangle,
    sourceWidth: number,
    sourceHeight: number,
    destination: Point,
    destinationWidth: number,
    destinationHeight: number,
    result = new Rectangle(),
  ) {
    const left = Math.max(0, -source.x, -destination.x);
    const top = Math.max(0, -source.y, -destination.y);
    const right = Math.min(source.width, sourceWidth - source.x, destinationWidth - destination.x);
    const bottom = Math.min(source.height, sourceHeight - source.y, destinationHeight - destination.y);
    destination.set(destination.x + left, destination.y + top);
    return !result.set(source.x + left, source.y + top, right - left, bottom - top).isEmpty;
  }

  static copyBlock(source: DataBlock, sourceRect: IRectangle, destination: DataBlock, place: IPoint) {
    return copyRows(source, sourceRect, destination, place, false);
  }

  static copyBlockVerticalFlipped(source: DataBlock, sourceRect: IRectangle, destination: DataBlock, place: IPoint) {
    return copyRows(source, sourceRect, destination, place, true);
  }
}

function copyRows(
  source: DataBlock,
  sourceRect: IRectangle,
  destination: DataBlock,
  place: IPoint,
  isFlipped: boolean,
) {
  const { elementSize } = source;
  if (elementSize !== destination.elementSize) throw new ArgumentException('Element size in datablocks is different');
  const from = new Rectangle();
  const to = new Point(place.x, place.y);
  if (!Blit.clip(sourceRect, source.columns, source.rows, to, destination.columns, destination.rows, from)) {
    return false;
  }
  for (let row = 0; row < from.height; row++) {
    const start = from.x * elementSize + (isFlipped ? from.bottom - 1 - row : from.y + row) * source.pitch;
    destination.data.set(
      source.data.subarray(start, start + from.width * elementSize),
      to.x * elementSize + (to.y + row) * destination.pitch,
    );
  }
  return true;
}
