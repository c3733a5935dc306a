import { Random } from '#core/Random';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import { IconIndex } from '../../reels/data/cells';

export interface IReelsModifier {
  /** Rewrites the reels in place, before they are shown. */
  modify(reels: ReelIcons): void;
}

/** A position is a cell's row times the reel count plus its reel. `toRows` and `toReels` turn a matrix. */
export class ReelsMatrixTools {
  static forEach(reels: ReelIcons, visit: (reel: number, line: number, iconId: number) => void) {
    reels.forEach((icons, reel) => icons.forEach((iconId, line) => visit(reel, line, iconId)));
  }

  static applyModifier(reels: ReelIcons, modifier: IReelsModifier): ReelIcons {
    modifier.modify(reels);
    return reels;
  }

  /** Reel by reel, from the top. */
  static find(reels: ReelIcons, iconIds: readonly number[]): IconIndex[] {
    return reels.flatMap((icons, reel) =>
      icons.flatMap((id, line) => (iconIds.includes(id) ? [new IconIndex(reel, line, id)] : [])),
    );
  }

  static getIndex(position: number, width: number, iconId: number): IconIndex {
    return new IconIndex(position % width, Math.floor(position / width), iconId);
  }

  static replaceIcon(reels: ReelIcons, position: number, iconId: number) {
    reels[position % reels.length]![Math.floor(position / reels.length)] = iconId;
  }

  static createViewReels(iconId: number, reelCount: number, lineCount: number): ReelIcons {
    return Array.from({ length: reelCount }, () => Array<number>(lineCount).fill(iconId));
  }

  static randomizeAndWrapInViewReels(iconIds: readonly number[], lineCount: number, reelCount: number): ReelIcons {
    const random = new Random();
    const reels = ReelsMatrixTools.createViewReels(0, reelCount, lineCount);
    return reels.map((icons) => icons.map(() => iconIds[random.next(iconIds.length)]!));
  }
}
