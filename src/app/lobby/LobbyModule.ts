import { type ContainerBuilder, Module } from '../../core/di/ContainerBuilder';
import { LobbyIconModelFactory } from './icons/LobbyIconModelFactory';
import { CurrentRoomObservationService } from './rooms/CurrentRoomObservationService';
import { SlotClickSourceService } from './SlotClickSourceService';

export class LobbyModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LobbyIconModelFactory).singleInstance();
    builder.registerType(CurrentRoomObservationService).singleInstance();
    builder.registerType(SlotClickSourceService).singleInstance();
  }
}
