import { ArgumentException } from '#core/errors';
import type { IResourceFactory } from '#engine/content/IResourceFactory';
import { PolylinePoint, PolylinePoints, PolylineSheet } from '#engine/graphics/math/PolylineSheet';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import type { WinLine } from '../../../framework/core/answers/SpinResponse';
import type { IResourceNameConvention } from '../../../framework/core/config/resourceConventions';
import { ColoringLine } from '../../../framework/wins/lines/ColoringLine';
import { LineModel } from '../../../framework/wins/lines/LineModel';
import { LineModelProvider } from '../../../framework/wins/lines/LineModelProvider';
import { Polyline } from '../../../framework/wins/lines/Polyline';
import type { IReelsGeometry } from '../../../framework/wins/lines/WinLineSheetsBuilder';

const colorSheet = 'slot/colorSheet.json';

/** Serves a machine that pays in ways. Without pay lines a win is drawn by its cells, in a colour for each symbol. */
export abstract class NWaysLineModel extends LineModel {
  constructor(
    symbolsData: PolylineSheet,
    protected readonly colors: PolylineSheet,
    lineWidth: number,
  ) {
    super(new PolylineSheet(), symbolsData, new PolylineSheet(), lineWidth);
  }

  override getColor(index: number): number {
    const { lines } = this.colors;
    return lines[index % lines.length]!.points[0]!.color;
  }

  abstract override linesOf(win: WinLine): readonly ColoringLine[];
}

/** Frames the cells of a win. */
export class FramedWaysLineModel extends NWaysLineModel {
  linesOf({ lineIndex, iconsIndexes }: WinLine) {
    return iconsIndexes.map(
      (cell) => new ColoringLine(this.getColor(lineIndex - 1), this.getSymbolBoundLine(cell).line),
    );
  }
}

/** Spans a thread for every way: from each cell of a win to all those on the next reel. */
export class ThreadedWaysLineModel extends NWaysLineModel {
  private readonly threads = new Map<string, Polyline>();

  linesOf({ lineIndex, iconsIndexes }: WinLine) {
    const middles = iconsIndexes.map((cell) => this.getSymbolBoundLine(cell).line.bounds);
    const width = middles[0]?.width ?? 0;
    return iconsIndexes.flatMap((from, index) =>
      iconsIndexes.flatMap((to, other) => {
        const isNextReel = Math.round((middles[other]!.x - middles[index]!.x) / width) === 1;
        return isNextReel ? [new ColoringLine(this.getColor(lineIndex - 1), this.threadBetween(from, to))] : [];
      }),
    );
  }

  private threadBetween(from: number, to: number): Polyline {
    const key = `${from} ${to}`;
    const known = this.threads.get(key);
    if (known) return known;
    const ends = [from, to].map((cell) => {
      const { x, y, width, height } = this.getSymbolBoundLine(cell).line.bounds;
      return new PolylinePoint(new Vector2D(x + width / 2, y + height / 2));
    });
    const thread = new Polyline(new PolylinePoints(ends), this.lineWidth);
    this.threads.set(key, thread);
    return thread;
  }
}

type NWaysLineModelClass = new (...values: ConstructorParameters<typeof NWaysLineModel>) => NWaysLineModel;

/** Makes the line model of a machine that pays in ways from its reels, or else from the frames that it ships. */
export class NWaysLineModelProvider extends LineModelProvider {
  constructor(private readonly modelClass: NWaysLineModelClass) {
    super();
  }

  override create(config: IReelsGeometry, resources: IResourceFactory, convention: IResourceNameConvention) {
    const width = this.getLineWidth(resources, convention);
    const colors = this.loadSheet(resources, colorSheet);
    return new this.modelClass(this.getSymbolsData(config, resources, convention), colors, width);
  }

  private getSymbolsData(config: IReelsGeometry, resources: IResourceFactory, convention: IResourceNameConvention) {
    try {
      return this.buildSheets(config, resources, convention.lineConfigFile).symbolsData;
    } catch (error) {
      if (error instanceof ArgumentException) return this.loadSheet(resources, convention.frameLineFile);
      throw error;
    }
  }
}
