import { ILobbyButtonController } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { IDynamicAssetContentParser } from '#framework/assets/preloading/IDynamicAssetContentParser';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { ArcadeSteps } from './arcade/ArcadeSteps';
import { FiveOakApi } from './arcade/fiveOak/FiveOakApi';
import { GoldenGatesApi } from './arcade/goldenGates/GoldenGatesApi';
import { PickYourSpotsApi } from './arcade/pickYourSpots/PickYourSpotsApi';
import { GameRoomAssetsProvider } from './art/GameRoomAssetsProvider';
import { GameRoomContentParser } from './art/GameRoomContentParser';
import { GameRoomDynamicAssetsInfoProvider } from './art/GameRoomDynamicAssetsInfoProvider';
import {
  GameRoomAssetsChecker,
  GameRoomFeatureAssetsReadyController,
  GameRoomFeatureReadyController,
} from './art/gameRoomGates';
import { GameRoomApi } from './data/GameRoomApi';
import { GameRoomEventStream } from './data/GameRoomEventStream';
import { GameRoomService, IGameRoomService } from './data/GameRoomService';
import { GameRoomLauncher } from './GameRoomLauncher';

export class GameRoomModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(GameRoomApi).singleInstance();
    builder.registerType(GameRoomService).asSelf().as(IGameRoomService).singleInstance();
    builder.registerType(GameRoomEventStream).singleInstance();
    builder.registerType(GoldenGatesApi).singleInstance();
    builder.registerType(FiveOakApi).singleInstance();
    builder.registerType(PickYourSpotsApi).singleInstance();
    builder.registerType(ArcadeSteps).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(GameRoomLauncher).as(ILobbyButtonController).singleInstance();
    builder.registerType(GameRoomAssetsChecker).asSelf().keyed(IAssetsChecker, 'GameRoom').singleInstance();
    builder.registerType(GameRoomFeatureAssetsReadyController).singleInstance();
    builder.registerType(GameRoomFeatureReadyController).singleInstance();
    builder.registerType(GameRoomAssetsProvider);
    builder.registerType(GameRoomDynamicAssetsInfoProvider).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(GameRoomContentParser).as(IDynamicAssetContentParser);
  }
}
