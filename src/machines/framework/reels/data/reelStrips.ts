import { service } from '#core/di/service';
import { int, list } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import { type ReelIcons, type RowIcons, toRows } from '../../core/answers/iconMatrices';
import type { IGameConfig } from '../../core/config/GameConfig';

/** Gives as many rows as the shortest strip is long. */
function transposeStrips(strips: ReelIcons): RowIcons {
  return toRows(strips).slice(0, Math.min(...strips.map(({ length }) => length)));
}

/** Turns the strips of a machine's configuration into the rows that an enumerator spins. */
export interface IConfigReelsPreparer {
  prepareReels(reels: ReelIcons, config?: IGameConfig): RowIcons;
}
export const IConfigReelsPreparer = service<IConfigReelsPreparer>('IConfigReelsPreparer');

export class DefaultConfigReelsPreparer implements IConfigReelsPreparer {
  prepareReels(reels: ReelIcons) {
    return this.transformSpinnedReels(reels);
  }

  protected transformSpinnedReels(reels: ReelIcons) {
    return transposeStrips(reels);
  }
}

export class ReelsSet {
  setId = int();
  reels = list(list.of(Number), []);

  getTransposedReels() {
    return transposeStrips(this.reels);
  }
}

/** A part of a machine's configuration that reads itself from the parsed file. */
export interface IConfigSection {
  load(reader: unknown): void;
}

class ReelSetsFile {
  Sets = list(ReelsSet, []);
}

export class ReelSetsConfig implements IConfigSection {
  sets: ReelsSet[] = [];

  load(reader: unknown) {
    this.sets = mapper.read(ReelSetsFile, reader).Sets;
  }
}
export { ReelSetsConfig as IReelSetsConfig };

export interface IFreeSpinsReelsFormatter {
  getFreeSpinsReels(
    response: { readonly isWalkingWildMinigame?: boolean; readonly freeSpinModeId?: number },
    line: number,
    reels: ReelIcons,
  ): ReelIcons;
}
export const IFreeSpinsReelsFormatter = service<IFreeSpinsReelsFormatter>('IFreeSpinsReelsFormatter');

const walkingWildIcon = 17;

/** In the walking-wild game, fills the line and the one above it with the wild. */
export class WalkingWildFreeSpinsReelsFormatter implements IFreeSpinsReelsFormatter {
  getFreeSpinsReels(response: { readonly isWalkingWildMinigame?: boolean }, line: number, reels: ReelIcons): ReelIcons {
    if (!response.isWalkingWildMinigame) return reels;
    return reels.map((icons) => icons.map((icon, at) => (at === line || at === line - 1 ? walkingWildIcon : icon)));
  }
}
