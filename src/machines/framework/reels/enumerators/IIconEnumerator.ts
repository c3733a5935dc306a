import { service } from '#core/di/service';
import type { ReelIcons, RowIcons } from '../../core/answers/iconMatrices';

/** The id of a cell that shows nothing. */
export const NO_ICON = -1;

export type IconsRandomFunc = (reel: number, position: number) => number;

/** Tells a reel engine which icon stands at each position of each reel's endless strip. */
export interface IIconEnumerator {
  /** When it is set, it gives the icons that spin past, in the place of the strips. */
  randomIcon: IconsRandomFunc | undefined;
  setInitialReels(reels: ReelIcons): void;
  setSpinedReels(rows: RowIcons): void;
  /** Takes the icons on which the reel is about to stop. */
  setWinTapes(reel: number, icons: readonly number[]): void;
  /** The engine says at which position the stop icon of a line stands. */
  setMappedWinIndex(reel: number, line: number, position: number): void;
  /** Positions are 32-bit counters, which are read as unsigned. */
  getNext(reel: number, position: number): number;
  getStripIcon(reel: number, position: number): number;
  /** Returns how many cells right before the position belong to a symbol that reaches into it. */
  countCellsOfSymbolBefore(reel: number, position: number): number;
}

export interface IIconEnumeratorsProvider {
  /** They stand in the order of the engine indexes. */
  readonly iconEnumerators: readonly IIconEnumerator[];
}
export const IIconEnumeratorsProvider = service<IIconEnumeratorsProvider>('IIconEnumeratorsProvider');
