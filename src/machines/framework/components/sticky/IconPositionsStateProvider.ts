import { ArgumentException } from '#core/errors';
import { type IconIndex, PositionState } from '../../reels/data/cells';

/** Keeps the icons of the stuck cells from spin to spin. */
export class IconPositionsStateProvider {
  /** By line × reel count + reel. */
  positionStates: ReadonlyMap<number, PositionState> = new Map();

  /** A smaller set never replaces a larger one, unless it is empty. */
  update(positions: readonly IconIndex[], reelCount: number) {
    if (positions.length && this.positionStates.size > positions.length) return;
    const next = new Map<number, PositionState>();
    for (const { reel, line, drawableIndex } of positions) {
      const key = reelCount * line + reel;
      if (next.has(key)) throw new ArgumentException(`Cell ${key} is given twice`);
      next.set(key, new PositionState(reel, drawableIndex, line));
    }
    this.positionStates = next;
  }

  reset() {
    this.positionStates = new Map();
  }
}
