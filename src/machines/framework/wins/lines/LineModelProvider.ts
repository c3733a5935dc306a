import { ArgumentException } from '#core/errors';
import { ContentException } from '#engine/content/ContentException';
import type { IResourceFactory } from '#engine/content/IResourceFactory';
import { TextResource } from '#engine/content/TextResource';
import type { PolylineSheet } from '#engine/graphics/math/PolylineSheet';
import type { IResourceNameConvention } from '../../core/config/resourceConventions';
import type { LineModel } from './LineModel';
import { LineModelFactory } from './LineModelFactory';
import { readPolylineSheet } from './polylineSheetFile';
import { type IReelsGeometry, type LineDefinition, LineSheetsData, WinLineSheetsBuilder } from './WinLineSheetsBuilder';

const defaultLineWidth = 10;

/** Makes a machine's line model from the sheets that it ships, or else from the list of its pay lines. */
export class LineModelProvider {
  constructor(protected readonly factory = new LineModelFactory()) {}

  create(config: IReelsGeometry, resources: IResourceFactory, convention: IResourceNameConvention): LineModel {
    const { linesData, symbolsData, reelsData } =
      this.loadSheets(resources, convention) ?? this.buildSheets(config, resources, convention.lineConfigFile);
    return this.factory.createModel(linesData, symbolsData, reelsData, this.getLineWidth(resources, convention));
  }

  /** Throws when the file is missing or damaged. */
  buildSheets(config: IReelsGeometry, resources: IResourceFactory, linesFile: string): LineSheetsData {
    const lines = (readJson(resources, linesFile) as { lines?: LineDefinition[] } | undefined)?.lines;
    const isRow = (row: number) => Number.isInteger(row) && row >= 0 && row < config.lineCount;
    const fits = (line?: Partial<LineDefinition>) =>
      line?.cells?.length === config.reelCount && line.cells.every(isRow);
    if (!Array.isArray(lines) || !lines.every(fits)) {
      throw new ArgumentException(`"${linesFile}" has no pay lines that fit the reels`);
    }
    return new WinLineSheetsBuilder(config).build(lines, { width: config.symbolSize.x, height: config.symbolSize.y });
  }

  getLineWidth(resources: IResourceFactory, { linesWidthName }: IResourceNameConvention): number {
    return (linesWidthName && Number(readJson(resources, linesWidthName))) || defaultLineWidth;
  }

  protected loadSheets(resources: IResourceFactory, convention: IResourceNameConvention): LineSheetsData | undefined {
    const lines = readJson(resources, convention.linesSheetFile);
    if (lines === undefined) return undefined;
    return new LineSheetsData(
      readPolylineSheet(lines),
      this.loadSheet(resources, convention.frameLineFile),
      this.loadSheet(resources, convention.reelsBoundsFile),
    );
  }

  protected loadSheet(resources: IResourceFactory, path: string): PolylineSheet {
    return readPolylineSheet(readJson(resources, path));
  }
}

/** Returns nothing for a file that the machine does not have. */
function readJson(resources: IResourceFactory, path: string): unknown {
  try {
    return JSON.parse(resources.load(TextResource, path).text);
  } catch (error) {
    if (error instanceof ContentException) return undefined;
    throw error;
  }
}
