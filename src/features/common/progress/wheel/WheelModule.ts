import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { WheelService } from './WheelService';

export class WheelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(WheelService).singleInstance();
  }
}
