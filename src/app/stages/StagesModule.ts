import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ClientServerErrorEventStream } from '../requests/ClientServerErrorEventStream';
import { GameReconnectController } from '../requests/GameReconnectController';
import { IRequestFacade } from '../requests/IRequestFacade';
import { RequestFacade } from '../requests/RequestFacade';
import { SessionLossPopup } from '../requests/SessionLossPopup';
import { IStageHolder } from './IStageHolder';
import { IStageManager } from './IStageManager';
import { ISlotResourcesFacade } from './machineServices';
import { HintTurns } from './slot/HintTurns';
import { ISlotRequestFacade } from './slot/ISlotRequestFacade';
import { SlotIdStorage } from './slot/SlotIdStorage';
import { SlotRequestFacade } from './slot/SlotRequestFacade';
import { DownloadableSlotIconState, UpdateRequiredSlotIconState } from './slotIconStates';
import { SlotResourcesFacade } from './SlotResourcesFacade';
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
    builder.registerType(SlotRequestFacade).as(ISlotRequestFacade).singleInstance();
    builder.registerType(SlotResourcesFacade).as(ISlotResourcesFacade).singleInstance();
    builder.registerType(SlotIdStorage).singleInstance();
    builder.registerType(HintTurns).singleInstance();
    builder.registerType(GameReconnectController).singleInstance();
    builder.registerType(ClientServerErrorEventStream).singleInstance();
    builder.registerType(SessionLossPopup).singleInstance();
    builder.registerType(UpdateRequiredSlotIconState).instancePerDependency();
    builder.registerType(DownloadableSlotIconState).instancePerDependency();
  }
}
