import { type ContainerBuilder, Module } from '../../core/di/ContainerBuilder';
import { ClientServerErrorEventStream } from './ClientServerErrorEventStream';
import { GameReconnectController } from './GameReconnectController';
import { IRequestFacade } from './IRequestFacade';
import { IStageHolder } from './IStageHolder';
import { IStageManager } from './IStageManager';
import { RequestFacade } from './RequestFacade';
import { SessionLossPopup } from './SessionLossPopup';
import { DownloadableSlotIconState, UpdateRequiredSlotIconState } from './slotIconStates';
import { StageManager } from './StageManager';
import { LoadingToLobbyTransition } from './transitions/LoadingToLobbyTransition';
import { TransitionBase } from './transitions/TransitionBase';

export class StagesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StageManager).as(IStageManager).as(IStageHolder).singleInstance();
    builder
      .registerType(LoadingToLobbyTransition)
      .as(TransitionBase<any, any>)
      .singleInstance();
    builder.registerType(RequestFacade).as(IRequestFacade).singleInstance();
    builder.registerType(GameReconnectController).singleInstance();
    builder.registerType(ClientServerErrorEventStream).singleInstance();
    builder.registerType(SessionLossPopup).singleInstance();
    builder.registerType(UpdateRequiredSlotIconState).instancePerDependency();
    builder.registerType(DownloadableSlotIconState).instancePerDependency();
  }
}
