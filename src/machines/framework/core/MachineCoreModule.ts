import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { UserScoreApi } from '#framework/api/profile/UserScoreApi';
import { IIconEnumeratorsProvider } from '../reels/enumerators/IIconEnumerator';
import { IIconModel, IMultiIconModel } from '../reels/icons/IIconModel';
import { IReelMappingProvider } from '../reels/modes/multiEngine';
import { ISoundModelProvider } from '../reels/sounds/ReelsSoundModel';
import { ILinesRenderer } from '../wins/lines/ILinesRenderer';
import { IResponseProvider, IStartGameResponseProvider } from './answers/IResponseProvider';
import { ResponseHolder } from './answers/ResponseHolder';
import {
  BetManagerComponent,
  IBetManagerProvider,
  GameConfigEnvironmentComponent,
  MultiGameConfigsComponent,
  SpinResponseProviderComponent,
  StartGameResponseProviderComponent,
} from './components/accessors';
import * as reels from './components/reelAccessors';
import { GameStateMachineComponent, NoOpEnvironmentComponent } from './components/stateMachineComponents';
import { IGameConfig, IMultiGameConfigs } from './config/GameConfig';
import { SlotSceneProvider } from './game/SlotSceneProvider';
import { GameServiceStartGameService, IStartGameService } from './game/startGameServices';
import {
  BonusGameStateMachineBehavior,
  ExtraWinStateMachineBehavior,
  RegularStateMachineBehavior,
  ReSpinGameStateMachineBehavior,
} from './states/coreBehaviors';
import { EndOfFreeSpinsResumeStateMachineBehavior, ScatterResumeStateMachineBehavior } from './states/customBehaviors';
import { IStateMachineBehavior } from './states/IStateMachineBehavior';
import { ResponseGameStateMachine } from './states/ResponseGameStateMachine';

const commonBehaviors = [
  RegularStateMachineBehavior,
  ReSpinGameStateMachineBehavior,
  ExtraWinStateMachineBehavior,
  BonusGameStateMachineBehavior,
  ScatterResumeStateMachineBehavior,
  EndOfFreeSpinsResumeStateMachineBehavior,
];

/** The state machine, the answers and the configuration, for a machine's scope. */
export class MachineCoreModule extends Module {
  load(builder: ContainerBuilder) {
    // A scope within the machine's, such as that of a popup, finds only what is registered.
    for (const type of [ResponseHolder, ResponseGameStateMachine, SlotSceneProvider, UserScoreApi]) {
      builder.registerType<object, [], []>(type);
    }
    builder.registerType(GameServiceStartGameService).as(IStartGameService);
    builder.registerType(GameStateMachineComponent).as(NoOpEnvironmentComponent);
    for (const type of commonBehaviors) {
      builder.registerType<IStateMachineBehavior, [], []>(type).as(IStateMachineBehavior);
    }
    this.registerAccessors(builder);
  }

  private registerAccessors(builder: ContainerBuilder) {
    builder.registerType(SpinResponseProviderComponent).asSelf().as(IResponseProvider);
    builder.registerType(StartGameResponseProviderComponent).asSelf().as(IStartGameResponseProvider);
    builder.registerType(GameConfigEnvironmentComponent).asSelf().as(IGameConfig);
    builder.registerType(MultiGameConfigsComponent).asSelf().as(IMultiGameConfigs);
    builder.registerType(BetManagerComponent).asSelf().as(IBetManagerProvider);
    builder.registerType(reels.IconModelEnvironmentComponent).asSelf().as(IIconModel);
    builder.registerType(reels.LineModelComponent).asSelf().as(reels.ILineModelProvider);
    builder.registerType(reels.LinesRendererComponent).asSelf().as(ILinesRenderer);
    builder.registerType(reels.IconEnumeratorsComponent).asSelf().as(IIconEnumeratorsProvider);
    builder.registerType(reels.MultiIconModelComponent).asSelf().as(IMultiIconModel);
    builder.registerType(reels.MultiLinesRenderObjectsComponent).asSelf().as(reels.IMultiEngineReelsLines);
    builder.registerType(reels.ReelMappingsComponent).asSelf().as(IReelMappingProvider);
    builder.registerType(reels.MultiReelsConfigsComponent).asSelf().as(reels.IMultiReelsConfigs);
    builder.registerType(reels.MultiEngineResponseComponent).asSelf().as(reels.IMultiEngineResponseHolder);
    builder.registerType(reels.FreeSpinSoundModelComponent).asSelf().as(ISoundModelProvider);
  }
}
