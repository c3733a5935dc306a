import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { MissionsApi } from './MissionsApi';
import { MissionsService } from './MissionsService';

export class MissionsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MissionsApi).singleInstance();
    builder.registerType(MissionsService).singleInstance();
  }
}
