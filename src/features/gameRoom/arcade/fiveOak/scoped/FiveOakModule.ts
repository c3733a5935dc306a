import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FiveOakApi } from '../FiveOakApi';
import { FiveOakSoundsController } from '../fiveOakSounds';

export class FiveOakModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(FiveOakApi).singleInstance();
    builder.registerType(FiveOakSoundsController).singleInstance();
  }
}
