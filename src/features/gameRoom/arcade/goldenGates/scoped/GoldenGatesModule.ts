import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { GoldenGatesGlobalSoundsController, GoldenGatesLocalSoundsController } from '../goldenGatesSounds';

export class GoldenGatesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(GoldenGatesLocalSoundsController).singleInstance();
    builder.registerType(GoldenGatesGlobalSoundsController).singleInstance();
  }
}
