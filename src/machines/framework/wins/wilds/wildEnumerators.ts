import type { ReelIcons } from '../../core/answers/iconMatrices';
import { IconIndex } from '../../reels/data/cells';

/** Finds the wilds that may expand. */
export interface IWildEnumerator {
  /** The uppermost cell of each. */
  enumerate(viewReels: ReelIcons, wildIcons: readonly number[]): IconIndex[];
}

/** A wild is `wildHeight` cells high, and counts also when only a part of it is seen. */
export class BaseWildEnumerator implements IWildEnumerator {
  constructor(readonly wildHeight = 1) {}

  enumerate(viewReels: ReelIcons, wildIcons: readonly number[]): IconIndex[] {
    const wilds: IconIndex[] = [];
    for (const [reel, icons] of viewReels.entries()) {
      for (let line = 0, height = 1; line < icons.length; line += height, height = 1) {
        if (!wildIcons.includes(icons[line]!)) continue;
        while (height < this.wildHeight && wildIcons.includes(icons[line + height] ?? -1)) height++;
        if (this.counts(height)) wilds.push(new IconIndex(reel, line, icons[line]!));
      }
    }
    return wilds;
  }
  protected counts(_seenHeight: number) {
    return true;
  }
}

/** Only wilds that are seen whole count. */
export class FullReelWildEnumerator extends BaseWildEnumerator {
  protected override counts(seenHeight: number) {
    return seenHeight === this.wildHeight;
  }
}
