import type { ReelIcons, RowIcons } from '../../core/answers/iconMatrices';
import type { IconsRandomFunc, IIconEnumerator } from './IIconEnumerator';

/** Cycles through the strips, and has the stop icons at the positions that the engine has mapped to them. */
export class DefaultIconEnumerator implements IIconEnumerator {
  randomIcon: IconsRandomFunc | undefined = undefined;
  /** Row k holds the k-th icon of every strip. */
  protected spinedReels: readonly (readonly number[])[] = [];
  protected readonly winTapes: number[][];
  /** By reel and line, the position of the stop icon. */
  protected readonly mappedWinIndex: number[][];

  constructor(
    readonly reelCount: number,
    readonly lineCount: number,
  ) {
    this.winTapes = Array.from({ length: reelCount }, () => []);
    this.mappedWinIndex = Array.from({ length: reelCount }, () => []);
  }

  setInitialReels(reels: ReelIcons) {
    for (let reel = 0; reel < this.reelCount; reel++) this.winTapes[reel] = [...(reels[reel] ?? [])];
  }

  setSpinedReels(rows: RowIcons) {
    this.spinedReels = rows;
  }

  setWinTapes(reel: number, icons: readonly number[]) {
    this.winTapes[reel] = [...icons];
  }

  setMappedWinIndex(reel: number, line: number, position: number) {
    this.mappedWinIndex[reel]![line] = position;
  }

  getNext(reel: number, position: number): number {
    return this.getWinIcon(reel, position) ?? this.getFillerIcon(reel, position);
  }

  getStripIcon(reel: number, position: number): number {
    const rows = this.spinedReels;
    return rows.length ? (rows[(position >>> 0) % rows.length]![reel] ?? 0) : 0;
  }

  countCellsOfSymbolBefore(_reel: number, _position: number): number {
    return 0;
  }

  /** Returns -1 for a position that is not mapped. */
  protected findWinLine(reel: number, position: number): number {
    return this.mappedWinIndex[reel]?.indexOf(position) ?? -1;
  }

  protected getWinIcon(reel: number, position: number): number | undefined {
    const line = this.findWinLine(reel, position);
    return line < 0 ? undefined : this.winTapes[reel]![line];
  }

  protected getFillerIcon(reel: number, position: number): number {
    return this.randomIcon ? this.randomIcon(reel, position) : this.getStripIcon(reel, position);
  }
}
