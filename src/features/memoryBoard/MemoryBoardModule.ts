import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { MemoryBoardGameService } from './MemoryBoardGameService';
import {
  MemoryBoardGameFeatureChecker,
  MemoryBoardGameFeatureReadyController,
  MemoryBoardGamePanelFactory,
} from './memoryBoardServices';

export class MemoryBoardModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MemoryBoardGameService).singleInstance();
    builder.registerType(MemoryBoardGameFeatureChecker).singleInstance();
    builder.registerType(MemoryBoardGameFeatureReadyController).singleInstance();
    builder.registerType(MemoryBoardGamePanelFactory).as(ISidePanelGameFactory);
  }
}
