import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FiveOakSoundsController } from '../fiveOakSounds';

export class FiveOakModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(FiveOakSoundsController).singleInstance();
  }
}
