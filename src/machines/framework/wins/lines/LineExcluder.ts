import { PolylinePoint, PolylinePoints } from '#engine/graphics/math/PolylineSheet';
import type { RectangleF } from '#engine/graphics/math/RectangleF';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import { boundsOf } from './Polyline';

/** Cuts cells out of a pay line, so that it does not run through framed icons. */
export class LineExcluder {
  /** What is left of the pieces of a line outside an outline. */
  exclude(pieces: readonly PolylinePoints[], bound: PolylinePoints): PolylinePoints[] {
    const box = boundsOf(bound);
    return pieces
      .flatMap(({ points }) => cut(points, box))
      .filter((points) => points.length > 1)
      .map((points) => new PolylinePoints(points));
  }
}

function cut(points: readonly PolylinePoint[], box: RectangleF): PolylinePoint[][] {
  const pieces = [points.slice(0, 1)];
  for (const [index, to] of points.slice(1).entries()) {
    const from = points[index]!.point;
    const at = (share: number) =>
      new PolylinePoint(
        new Vector2D(from.x + (to.point.x - from.x) * share, from.y + (to.point.y - from.y) * share),
        to.color,
      );
    const [enters, leaves] = stretchWithin(from, to.point, box);
    if (enters >= leaves) {
      pieces.at(-1)!.push(to);
      continue;
    }
    if (enters > 0) pieces.at(-1)!.push(at(enters));
    pieces.push(leaves < 1 ? [at(leaves), to] : [to]);
  }
  return pieces;
}

/** The shares of the way at which it enters and leaves the box. The first is the greater when it misses the box. */
function stretchWithin(from: IPoint, to: IPoint, box: RectangleF): [number, number] {
  const across = [(box.x - from.x) / (to.x - from.x), (box.right - from.x) / (to.x - from.x)];
  const down = [(box.y - from.y) / (to.y - from.y), (box.bottom - from.y) / (to.y - from.y)];
  // A way along an edge gives no number.
  if ([...across, ...down].some(Number.isNaN)) return [1, 0];
  return [Math.max(0, Math.min(...across), Math.min(...down)), Math.min(1, Math.max(...across), Math.max(...down))];
}
