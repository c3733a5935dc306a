import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { IReelsConfig } from './ReelsConfig';

/** Gives the position of a landing reel from the bounce's progress (0 to 1), its resting position and its reach. */
export type StopEasing = (progress: number, position: number, reach: number) => number;

/** The progress at which a bouncing reel turns back. */
export const BOUNCE_TURN = 0.25;
const bouncePeak = BOUNCE_TURN * (1 - BOUNCE_TURN) ** 3;
const bounce: StopEasing = (progress, position, reach) =>
  position + (reach * progress * (1 - progress) ** 3) / bouncePeak;
const noBounce: StopEasing = (_progress, position) => position;

/** The reels as the engine moves them: each is a ring of cells with one spare cell above and one below its lines. */
export class InternalReelsConfig {
  constructor(protected readonly config: IReelsConfig) {}

  get reelCount() {
    return this.config.reelCount;
  }

  get symbolSize() {
    return this.config.symbolSize;
  }

  /** The lines below the window. A tall symbol stands in its lowest cell, so it is seen from there. */
  get additionalLines() {
    return Math.trunc(Math.abs(this.config.offset.y) / this.symbolSize.y + roundingNoise);
  }

  /** The visible lines and the additional ones. */
  get lineCount() {
    return this.config.lineCount + this.additionalLines;
  }

  get cellsPerReel() {
    return this.lineCount + 2;
  }

  get slotSize() {
    return this.config.slotSize;
  }

  getStopEasing(_reel: number): StopEasing {
    return bounce;
  }
}

/** Has as many lines as cover the slot's height, and stops without a bounce. */
export class PlainInternalReelsConfig extends InternalReelsConfig {
  override get additionalLines() {
    return 0;
  }

  override get lineCount() {
    return Math.ceil(this.config.slotSize.y / this.symbolSize.y - roundingNoise);
  }

  override get slotSize() {
    return new Vector2D(this.config.slotSize.x, this.symbolSize.y * this.lineCount);
  }

  override getStopEasing(): StopEasing {
    return noBounce;
  }
}

const roundingNoise = 1e-9;
