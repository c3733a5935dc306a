import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import type { IGameConfig, ISpinConfig } from '../../core/config/GameConfig';
import type { IReelEngine } from '../engine/IReelEngine';

type ActionFactory = (engineIndex: number) => AbstractAction;

export class MultiEngineUtils {
  /** Runs one action for each active engine, side by side. The special engine takes part even when it is inactive. */
  static createAllEnginesParallelAction(engines: readonly IReelEngine[], factory: ActionFactory, specialIndex = -1) {
    return new ParallelInterval(
      engines.flatMap((engine, index) => (engine.active || index === specialIndex ? [factory(index)] : [])),
    );
  }

  /** Stops all active engines that have a configuration. Each anticipates by itself. */
  static createActicipationAllEnginesParallelAction(
    engines: readonly IReelEngine[],
    gameConfigs: readonly IGameConfig[],
    createStopAction: ActionFactory,
  ) {
    return MultiEngineUtils.createAllEnginesParallelAction(engines.slice(0, gameConfigs.length), createStopAction);
  }

  static getSpinConfig(slotState: { readonly isFreespins: boolean }, gameConfig: IGameConfig): ISpinConfig {
    return slotState.isFreespins ? gameConfig.freeSpinConfig : gameConfig.regularSpinConfig;
  }
}
