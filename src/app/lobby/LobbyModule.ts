import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import {
  IBigIconOverlayController,
  IconOverlayController,
  IXmas4OverlayController,
} from './icons/IconOverlayController';
import { LobbyIconModelFactory } from './icons/LobbyIconModelFactory';
import { CurrentRoomObservationService } from './rooms/CurrentRoomObservationService';
import { SlotClickSourceService } from './SlotClickSourceService';

export class LobbyModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LobbyIconModelFactory).singleInstance();
    builder.registerType(IconOverlayController).asSelf().as(IBigIconOverlayController).as(IXmas4OverlayController);
    builder.registerType(CurrentRoomObservationService).singleInstance();
    builder.registerType(SlotClickSourceService).singleInstance();
  }
}
