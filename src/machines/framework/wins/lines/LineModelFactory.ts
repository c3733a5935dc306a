import type { PolylineSheet } from '#engine/graphics/math/PolylineSheet';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { LineModel } from './LineModel';

export class LineModelFactory {
  createModel(lines: PolylineSheet, symbols: PolylineSheet, reels: PolylineSheet, lineWidth: number): LineModel {
    return new LineModel(lines, symbols, reels, lineWidth);
  }
}

const topEdgePoints = [0, 3, 4];
const correctedSheets = new WeakSet<PolylineSheet>();

/** Serves machines whose third reel begins two rows lower than the others. */
export class ShortThirdReelLineModelFactory extends LineModelFactory {
  constructor(private readonly symbolSize: IPoint) {
    super();
  }

  override createModel(lines: PolylineSheet, symbols: PolylineSheet, reels: PolylineSheet, lineWidth: number) {
    return super.createModel(lines, symbols, this.correctReelBound(reels), lineWidth);
  }

  /** Changes the sheet in place, and only once, however many models are made of it. */
  correctReelBound(reels: PolylineSheet): PolylineSheet {
    if (correctedSheets.has(reels)) return reels;
    correctedSheets.add(reels);
    for (const index of topEdgePoints) reels.lines[2]!.points[index]!.point.y += 2 * this.symbolSize.y;
    return reels;
  }
}
