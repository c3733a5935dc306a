import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { GoldenGatesApi } from '../GoldenGatesApi';
import { GoldenGatesGlobalSoundsController, GoldenGatesLocalSoundsController } from '../goldenGatesSounds';

export class GoldenGatesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(GoldenGatesApi).singleInstance();
    builder.registerType(GoldenGatesLocalSoundsController).singleInstance();
    builder.registerType(GoldenGatesGlobalSoundsController).singleInstance();
  }
}
