import { service } from '#core/di/service';
import type { GameFeatureManager } from '../../screen/bets/GameFeatureManager';
import type { IResponseProvider, IStartGameResponseProvider } from '../answers/IResponseProvider';
import type { IGameConfig, IMultiGameConfigs } from '../config/GameConfig';
import * as reels from './reelAccessors';
import { SlotComponentBase } from './SlotComponentBase';

// These components do no work. Each answers a narrow interface from the environment, so that others need not know it.

export interface IBetManagerProvider {
  readonly betManager: GameFeatureManager;
}
export const IBetManagerProvider = service<IBetManagerProvider>('IBetManagerProvider');

export class BetManagerComponent extends SlotComponentBase implements IBetManagerProvider {
  get betManager() {
    return this.machineEnvironment.betManager;
  }
}

export class SpinFacadeComponent extends SlotComponentBase {
  get spinFacade() {
    return this.machineEnvironment.spinFacade;
  }
}

export class SpinResponseProviderComponent extends SlotComponentBase implements IResponseProvider {
  get current() {
    return this.currentResponse;
  }

  get previous() {
    return this.previousResponse;
  }
}

export class StartGameResponseProviderComponent extends SlotComponentBase implements IStartGameResponseProvider {
  readonly previous = undefined;

  get response() {
    return this.startGameResponse;
  }

  get current() {
    return this.response.spinResponse;
  }
}

export class MultiGameConfigsComponent extends SlotComponentBase implements IMultiGameConfigs {
  get gameConfigs() {
    const { multiGameConfigs } = this.machineEnvironment;
    return multiGameConfigs.length > 1 ? multiGameConfigs : undefined;
  }
}

export class GameConfigEnvironmentComponent extends SlotComponentBase implements IGameConfig {
  get staticConfig() {
    return this.machineEnvironment.gameConfig.staticConfig;
  }

  get anticipationConfig() {
    return this.machineEnvironment.gameConfig.anticipationConfig;
  }

  get regularSpinConfig() {
    return this.machineEnvironment.gameConfig.regularSpinConfig;
  }

  get freeSpinConfig() {
    return this.machineEnvironment.gameConfig.freeSpinConfig;
  }

  get reSpinConfig() {
    return this.machineEnvironment.gameConfig.reSpinConfig;
  }
}

/** Gives `getRegularSpinConfig` and `getRegularSoundModel` to classes that are not components. */
export class SpinConfigEnvironmentComponent extends SlotComponentBase {}

/** They stand first in every machine's list. */
export const accessorComponents = [
  reels.IconsRenderObjectComponent,
  reels.AnimIconsRenderObjectComponent,
  reels.AnticipatorActivatorComponent,
  BetManagerComponent,
  reels.IconModelEnvironmentComponent,
  reels.LineModelComponent,
  reels.LinesRendererComponent,
  SpinFacadeComponent,
  SpinResponseProviderComponent,
  StartGameResponseProviderComponent,
  reels.IconEnumeratorsComponent,
  reels.MultiIconModelComponent,
  reels.MultiIconRenderObjectsComponent,
  reels.MultiLinesRenderObjectsComponent,
  reels.ReelMappingsComponent,
  reels.MultiReelsConfigsComponent,
  reels.MultiEngineResponseComponent,
  MultiGameConfigsComponent,
  GameConfigEnvironmentComponent,
  SpinConfigEnvironmentComponent,
  reels.FreeSpinSoundModelComponent,
];
