import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import { type IGameConfig, SpinConfig } from '../../../framework/core/config/GameConfig';
import { IMultiEngineSlotParams } from '../../../framework/core/config/IMultiEngineSlotParams';
import { StandardSlotParams } from '../../../framework/core/config/StandardSlotParams';
import { IconModelComponent } from '../../../framework/reels/components/IconModelComponent';
import {
  MultiEngineReelEngineComponent,
  ReelEngineComponentBase,
} from '../../../framework/reels/components/ReelEngineComponentBase';
import { DefaultConfigReelsPreparer, IConfigReelsPreparer } from '../../../framework/reels/data/reelStrips';
import {
  IFakeReelsController,
  IFakeReelsProvider,
  IMultiEngineFakeReelsProvider,
  MultiEngineFakeReelsController,
  MultiEngineFakeReelsProvider,
} from '../../../framework/reels/modes/fakeReels';
import { Slot155IconModelComponent } from '../icons/Slot155IconModelComponent';

// For machines that have a reel engine for each cell, so that each can do something of its own.

/** It spans all cells and never spins. The lines of a win are drawn on it. */
export const WHOLE_ENGINE_INDEX = 0;

class OneCellParams extends StandardSlotParams {
  override reelCount = 1;
  override lineCount = 1;
}

const delayOfReel = 260;
const delayOfLine = 60;

/** The cells stop column by column, each from the top, as the reels of other machines do. */
export class CellReelEngineComponent extends MultiEngineReelEngineComponent {
  override processEnvironment() {
    const { machineEnvironment: environment } = this;
    environment.multiGameConfigs = environment.multiGameConfigs.map((config, index) => {
      const { reel, line } = environment.reelMappings[index]!;
      return index === WHOLE_ENGINE_INDEX ? config : laterBy(config, reel * delayOfReel + line * delayOfLine);
    });
    super.processEnvironment();
  }
}

function laterBy(config: IGameConfig, delay: number): IGameConfig {
  const later = (spin: SpinConfig) =>
    Object.assign(new SpinConfig(), spin, {
      spinStopDelay: spin.spinStopDelay + delay,
      continueDuration: spin.continueDuration + delay,
    });
  const { staticConfig, regularSpinConfig, freeSpinConfig, reSpinConfig, anticipationConfig } = config;
  return {
    staticConfig,
    regularSpinConfig: later(regularSpinConfig),
    freeSpinConfig: later(freeSpinConfig),
    reSpinConfig: later(reSpinConfig),
    anticipationConfig,
  };
}

/** Each cell spins past the strip of its column, from another place on than those above and below it. */
export class CellFakeReelsProvider extends MultiEngineFakeReelsProvider {
  private readonly params = inject(IMultiEngineSlotParams);

  override getFakeReelsBaseGame(engineIndex: number) {
    const strips = super.getFakeReelsBaseGame(WHOLE_ENGINE_INDEX);
    if (engineIndex === WHOLE_ENGINE_INDEX) return strips;
    const { reel, line } = this.params.reelMappings![engineIndex]!;
    const strip = strips[reel]!;
    const start = Math.floor((strip.length * line) / 3);
    return [[...strip.slice(start), ...strip.slice(0, start)]];
  }
}

/** Hides the engine that spans all cells, and gives the cells their strips. */
export class CellReelsComponent extends SlotComponentBase {
  private readonly fakeReels = inject(IFakeReelsController);

  override initialize() {
    this.machineEnvironment.reelEngines[WHOLE_ENGINE_INDEX]!.active = false;
    this.fakeReels.updateFakeReels();
  }

  /** All cells have the same strip at first, and would open on the same icon. */
  slotStarted() {
    const { reelEngines, reelMappings } = this.machineEnvironment;
    const whole = reelEngines[WHOLE_ENGINE_INDEX]!;
    for (const [index, engine] of reelEngines.entries()) {
      const { reel, line } = reelMappings[index]!;
      if (engine !== whole) engine.setIcons([[whole.getShownIcon(reel, line)]]);
    }
  }
}

interface CellReelsOptions {
  readonly engines?: new () => CellReelEngineComponent;
  readonly fakeReels?: new () => CellFakeReelsProvider;
}

/**
 * Registers the engine that spans all cells, and behind it one for each cell, row by row. The machine's scene has
 * `cellReelHolders`, its list `CellReelsComponent`, and its game `cellEngines`.
 */
export function registerCellReels(
  builder: ContainerBuilder,
  whole: new () => StandardSlotParams,
  { engines = CellReelEngineComponent, fakeReels = CellFakeReelsProvider }: CellReelsOptions = {},
) {
  builder.register(IMultiEngineSlotParams, () => {
    const params = new whole();
    const { reelCount, lineCount } = params;
    const cells = Array.from({ length: reelCount * lineCount }, (_, cell) => cell);
    return {
      params: [params, ...cells.map(() => new OneCellParams())],
      reelMappings: [
        { reel: 0, line: 0 },
        ...cells.map((cell) => ({ reel: cell % reelCount, line: Math.floor(cell / reelCount) })),
      ],
    };
  });
  builder.registerType(engines).as(ReelEngineComponentBase);
  builder.registerType(Slot155IconModelComponent).as(IconModelComponent);
  builder.registerType(fakeReels).as(IMultiEngineFakeReelsProvider).as(IFakeReelsProvider);
  builder.registerType(MultiEngineFakeReelsController).as(IFakeReelsController);
  builder.registerType(DefaultConfigReelsPreparer).as(IConfigReelsPreparer);
}
