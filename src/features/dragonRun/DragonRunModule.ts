import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { DragonRunApi } from './DragonRunApi';
import { DragonRunService } from './DragonRunService';
import { DragonRunGate, DragonRunPanelFactory } from './dragonRunServices';

export class DragonRunModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DragonRunApi).singleInstance();
    builder.registerType(DragonRunService).singleInstance();
    builder.registerType(DragonRunGate).singleInstance();
    builder.registerType(DragonRunPanelFactory).as(ISidePanelGameFactory);
  }
}
