import type { IResourceFactory } from '#engine/content/IResourceFactory';
import { type PolylinePoints, PolylineSheet } from '#engine/graphics/math/PolylineSheet';
import type { IResourceNameConvention } from '../../core/config/resourceConventions';
import { LineModel } from './LineModel';
import { LineModelProvider } from './LineModelProvider';
import { LinesEnvironmentComponent } from './LinesEnvironmentComponent';
import { type IReelsGeometry, WinLineSheetsBuilder } from './WinLineSheetsBuilder';

/** Where the lines of one engine come from, and where they are drawn. */
export interface LinesInputConfig {
  linesFile: string;
  linesHolderID: string;
  /** The nodes that mark the cells; "{0}" stands for the position. Without them the cells follow the reels. */
  frameIDPattern: string;
}

/** Gives each reel engine a line model and a lines object of its own. It stands in the place of its base. */
export class MultiEngineLinesBuilderBase extends LinesEnvironmentComponent {
  private readonly lineModels = new LineModelProvider();

  constructor(protected readonly enginesCount: number) {
    super();
  }

  override processEnvironment() {
    const environment = this.machineEnvironment;
    const { reelConfig, multiReelsConfigs, resourceFactory, slotParams } = environment;
    const convention = slotParams.resourceConvention;
    const engines = Array.from({ length: this.enginesCount }, (_, engine) => {
      const config = multiReelsConfigs?.[engine] ?? reelConfig;
      const model = this.createLineModel(engine, config, resourceFactory, convention);
      const { linesHolderID } = this.createInputConfig(engine, config, convention.lineConfigFile);
      return { model, lines: this.createLinesObject(linesHolderID) };
    });
    environment.multiLineModels = engines.map(({ model }) => model);
    environment.multiLinesRenderObjects = engines.map(({ lines }) => lines);
    environment.lineModel = engines[0]!.model;
    environment.lineRenderObject = engines[0]!.lines;
  }

  protected createLineModel(
    engineIndex: number,
    config: IReelsGeometry,
    resources: IResourceFactory,
    convention: IResourceNameConvention,
  ): LineModel {
    const { linesFile, frameIDPattern } = this.createInputConfig(engineIndex, config, convention.lineConfigFile);
    const { linesData, symbolsData, reelsData } = this.lineModels.buildSheets(config, resources, linesFile);
    const cells = symbolsData.lines.map((cell, position) => this.outlineOf(frameIDPattern, position) ?? cell);
    const width = this.lineModels.getLineWidth(resources, convention);
    return new LineModel(linesData, new PolylineSheet(cells), reelsData, width);
  }

  protected createInputConfig(_engineIndex: number, _config: IReelsGeometry, linesFile: string): LinesInputConfig {
    const linesHolderID = this.machineEnvironment.slotParams.resourceConvention.linesHolderName;
    return { linesFile, linesHolderID, frameIDPattern: 'slot_{0}' };
  }

  private outlineOf(frameIDPattern: string, position: number): PolylinePoints | undefined {
    const frame = this.machineEnvironment.slotScene.findById(frameIDPattern.replace('{0}', String(position)));
    if (!frame) return undefined;
    const { position: corner } = frame.transformModel;
    const { width, height } = frame.boundingRect;
    const geometry = { reelCount: 1, lineCount: 1, symbolSize: corner, symbolOffset: corner, reelOffset: [] };
    return new WinLineSheetsBuilder(geometry).makeSymbolBoundData(0, 0, { width, height });
  }
}
