import { ArgumentException } from '#core/errors';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { IReelOffsetCalculator, IRhombusReelEngine } from './IReelEngine';
import { ReelEngine } from './ReelEngine';
import { CELL_SIZE, ReelsConfig } from './ReelsConfig';

/** Centres each reel on the highest one. Cells are moved back by the offset, so that of a short reel is negative. */
export class RhombusOffsetCalculator implements IReelOffsetCalculator {
  calculateOffset(symbolSize: IPoint, lineCount: number, columnHeight: number): IPoint {
    return new Vector2D(0, ((columnHeight - lineCount) * symbolSize.y) / 2);
  }
}

/** The heights belong to the geometry, since the pay lines are laid out before there is an engine. */
export class RhombusReelsConfig extends ReelsConfig {
  constructor(
    reelsHeight: readonly number[],
    symbolSize = CELL_SIZE,
    readonly offsetCalculator: IReelOffsetCalculator = new RhombusOffsetCalculator(),
  ) {
    super(reelsHeight.length, Math.max(...reelsHeight), symbolSize);
    this.reelsHeight = reelsHeight;
    this.reelsOffset = reelsHeight.map((height) =>
      Vector2D.subtract(Vector2D.ZERO, offsetCalculator.calculateOffset(symbolSize, this.lineCount, height)),
    );
  }
}

/** Reels that differ in height. Each has all the lines of an answer, and shows as many of the first as it is high. */
export class RhombusReelEngine extends ReelEngine implements IRhombusReelEngine {
  readonly reelsColumnsHeight = this.reelConfig.reelsHeight;
  readonly offsetCalculator: IReelOffsetCalculator;

  constructor(...values: ConstructorParameters<typeof ReelEngine>) {
    super(...values);
    if (!(this.reelConfig instanceof RhombusReelsConfig)) {
      throw new ArgumentException('The slot parameters of a rhombus engine must create a RhombusReelsConfig');
    }
    this.offsetCalculator = this.reelConfig.offsetCalculator;
  }
}
