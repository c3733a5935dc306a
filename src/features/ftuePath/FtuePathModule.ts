import { FtueAssetsChecker, FtuePathReadyController } from '#app/ftue/FtuePathReadyController';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { INewUserSidePanelFactory, sidePanelFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { FtuePathApi } from './FtuePathApi';
import { FtuePathService } from './FtuePathService';
import { FtueTutorialsStarter } from './FtueTutorialsStarter';

class FtuePathPanelFactory extends sidePanelFactory(
  FtuePathReadyController,
  async () => (await import('./panel/FtuePathSidePanelController')).FtuePathSidePanelController,
) {}

export class FtuePathModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(FtuePathApi).singleInstance();
    builder.registerType(FtuePathService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(FtueAssetsChecker).singleInstance();
    builder.registerType(FtuePathReadyController).singleInstance();
    builder.registerType(FtuePathPanelFactory).as(INewUserSidePanelFactory);
    builder.registerType(FtueTutorialsStarter).singleInstance().autoActivate();
  }
}
