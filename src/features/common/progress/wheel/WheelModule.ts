import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPlaysTurns } from '../../turns/UnseenTurns';
import { WheelService, WheelSpins } from './WheelService';

export class WheelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(WheelService).singleInstance();
    builder.registerType(WheelSpins).asSelf().as(IPlaysTurns).singleInstance();
  }
}
