import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { CraftPointsApi } from './CraftPointsApi';
import { CraftPointsService } from './CraftPointsService';

export class CraftPointsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CraftPointsApi).singleInstance();
    builder.registerType(CraftPointsService).singleInstance();
  }
}
