import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import { IResponseHolder } from '../../core/answers/ResponseHolder';
import type { WinLine } from '../../core/answers/SpinResponse';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import type { IReelEngine } from '../engine/IReelEngine';

/** The cell of an answer's icons that an engine shows in its upper left corner. */
export interface ReelMapping {
  readonly reel: number;
  readonly line: number;
}
const corner: ReelMapping = { reel: 0, line: 0 };

export interface IReelMappingProvider {
  /** By engine. An engine without an entry begins at the first cell. */
  readonly reelMappings: readonly ReelMapping[];
}
export const IReelMappingProvider = service<IReelMappingProvider>('IReelMappingProvider');

/** Finds the engine that shows a cell of an answer, and the part of an answer that an engine shows. */
export class ReelEngineHelper {
  private readonly environment = inject(MachineEnvironment);

  /** Returns the first active engine that shows the cell. */
  getEngine(reel: number, line: number): IReelEngine | undefined {
    return this.getPosition(reel, line)?.engine;
  }

  /** Returns that engine with the cell's reel and line on it. */
  getPosition(reel: number, line: number) {
    for (const [index, engine] of this.environment.reelEngines.entries()) {
      const cell = engine.active ? this.toCellOf(index, reel, line) : undefined;
      if (cell) return { engine, ...cell };
    }
    return undefined;
  }

  toCellOf(engineIndex: number, reel: number, line: number): ReelMapping | undefined {
    const { reelCount, lineCount } = this.environment.multiReelsConfigs[engineIndex]!;
    const first = this.environment.reelMappings[engineIndex] ?? corner;
    const cell = { reel: reel - first.reel, line: line - first.line };
    return cell.reel >= 0 && cell.reel < reelCount && cell.line >= 0 && cell.line < lineCount ? cell : undefined;
  }

  getIcons(engineIndex: number, viewReels: ReelIcons): ReelIcons {
    const { reelCount, lineCount } = this.environment.multiReelsConfigs[engineIndex]!;
    const { reel, line } = this.environment.reelMappings[engineIndex] ?? corner;
    return viewReels.slice(reel, reel + reelCount).map((icons) => icons.slice(line, line + lineCount));
  }
}

/** The current answer, divided among the engines. */
export class MultiEngineResponseHolder {
  private readonly environment = inject(MachineEnvironment);
  private readonly responses = inject(IResponseHolder);
  private readonly helper = inject(ReelEngineHelper);
  private clearedResponse: object | undefined;

  get isActiveEngines(): boolean[] {
    return this.environment.reelEngines.map(({ active }) => active);
  }

  get subViewReels(): ReelIcons[] {
    const { response } = this;
    return this.environment.reelEngines.map((engine) => (response ? engine.iconsOf(response) : []));
  }

  /** By engine, the win lines that touch it, with their cells in that engine's numbering. */
  get subWinLines(): WinLine[][] {
    const width = this.response?.viewReels.length ?? 0;
    return this.environment.reelEngines.map(({ reelConfig }, index) =>
      (this.response?.winLines ?? []).flatMap((winLine) => {
        const iconsIndexes = winLine.iconsIndexes
          .flatMap((position) => this.helper.toCellOf(index, position % width, Math.floor(position / width)) ?? [])
          .map(({ reel, line }) => line * reelConfig.reelCount + reel);
        return iconsIndexes.length ? [Object.assign(Object.create(winLine) as WinLine, { iconsIndexes })] : [];
      }),
    );
  }

  /** The engines have no icons and no lines until the next answer. */
  clear() {
    this.clearedResponse = this.responses.currentResponse;
  }

  private get response() {
    const { currentResponse } = this.responses;
    return currentResponse === this.clearedResponse ? undefined : currentResponse;
  }
}

/** Shows and hides the engine on which a machine plays animations over its other engines. */
export interface IAnimReelEngine {
  disableAnimEngine(): AbstractIntervalAction;
  enableAnimEngine(): AbstractIntervalAction;
}
export const IAnimReelEngine = service<IAnimReelEngine>('IAnimReelEngine');

export class DefaultAnimReelEngine implements IAnimReelEngine {
  disableAnimEngine(): AbstractIntervalAction {
    return new EmptyIntervalAction();
  }

  enableAnimEngine(): AbstractIntervalAction {
    return new EmptyIntervalAction();
  }
}
