import { ArgumentException } from '#core/errors';
import type { PolylineSheet } from '#engine/graphics/math/PolylineSheet';
import type { WinLine } from '../../core/answers/SpinResponse';
import { ColoringLine } from './ColoringLine';
import { Polyline } from './Polyline';

/** The pay lines of a machine and the outlines of its cells and reels. All indexes count from 0. */
export class LineModel {
  readonly payLines: readonly ColoringLine[];
  readonly symbolBounds: readonly ColoringLine[];
  readonly reelBounds: readonly ColoringLine[];

  constructor(
    readonly linesData: PolylineSheet,
    readonly symbolsData: PolylineSheet,
    readonly reelsData: PolylineSheet,
    readonly lineWidth: number,
  ) {
    const drawable = ({ lines }: PolylineSheet) =>
      lines.map((data) => new ColoringLine(data.points[0]!.color, new Polyline(data, lineWidth)));
    this.payLines = drawable(linesData);
    this.symbolBounds = drawable(symbolsData);
    this.reelBounds = drawable(reelsData);
  }

  /** Only a model that colours the outlines by their icons has it. */
  getColor?(iconId: number): number | undefined;

  /** Pay line n of an answer has the index n - 1. */
  getLine(index: number) {
    return this.payLines[index] ?? missing(`pay line ${index + 1}`);
  }

  /** What is drawn for a win on a pay line. A model for machines that pay in ways draws it by the winning cells. */
  linesOf({ lineIndex }: WinLine): readonly ColoringLine[] {
    return [this.getLine(lineIndex - 1)];
  }

  getSymbolBoundLine(positionIndex: number) {
    return this.symbolBounds[positionIndex] ?? missing(`cell ${positionIndex}`);
  }

  getReelBoundLine(reel: number) {
    return this.reelBounds[reel] ?? missing(`reel ${reel}`);
  }

  getLineData(index: number) {
    return this.getLine(index).line.data;
  }

  getSymbolBoundLineData(positionIndex: number) {
    return this.getSymbolBoundLine(positionIndex).line.data;
  }

  getReelBoundLineData(reel: number) {
    return this.getReelBoundLine(reel).line.data;
  }
}

function missing(what: string): never {
  throw new ArgumentException(`The machine has no ${what}`);
}
