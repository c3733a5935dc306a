import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';

/** The size for which icons are drawn. It is that of a cell on five reels of three lines. */
export const CELL_SIZE: IPoint = { x: 150, y: 132 };

/** The geometry of one set of reels. Sizes are pixels, and (0, 0) is the upper left corner of the first cell. */
export class ReelsConfig {
  /** How far tall symbols reach beyond the cell that holds them; upward is negative. */
  offset = new Vector2D();
  /** Moves every icon within its cell. */
  symbolOffset = new Vector2D();
  /** Moves whole reels, by reel index. */
  reelsOffset: IPoint[] = [];
  /** How many lines each reel shows, where they differ. */
  reelsHeight: readonly number[] = [];
  /** Icons of this size are scaled to fit `symbolSize`. */
  iconSize = CELL_SIZE;
  slotSize: Vector2D;
  readonly symbolSize: Vector2D;

  constructor(
    readonly reelCount: number,
    readonly lineCount: number,
    symbolSize = CELL_SIZE,
  ) {
    this.symbolSize = new Vector2D(symbolSize.x, symbolSize.y);
    this.slotSize = new Vector2D(symbolSize.x * reelCount, symbolSize.y * lineCount);
  }

  /** How far each reel is moved down, in cells. */
  get reelOffset(): number[] {
    return Array.from({ length: this.reelCount }, (_, reel) => (this.reelsOffset[reel]?.y ?? 0) / this.symbolSize.y);
  }
}
export type { ReelsConfig as IReelsConfig };
