import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IdomooApi } from './IdomooApi';
import { IdomooService } from './IdomooService';

export class IdomooModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(IdomooApi).singleInstance();
    builder.registerType(IdomooService).singleInstance();
  }
}
