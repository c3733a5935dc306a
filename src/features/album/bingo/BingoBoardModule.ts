import { Module, type ContainerBuilder } from '#core/di/ContainerBuilder';
import { type IAlbumExtraPage, IBingoBoardDataProvider, IBingoBoardPage } from '../albumHooks';
import { BingoBoardApi } from './BingoBoardApi';
import { BingoBoardDataProvider } from './BingoBoardDataProvider';
import { BingoBoardVideoUrlProvider } from './BingoBoardVideoUrlProvider';

class BingoBoardPage implements IAlbumExtraPage {
  readonly isAvailable = true;

  async loadPageAsync() {
    return (await import('./BingoBoardBaseMainController')).VudavEzozodBingoBoardMainController;
  }

  async loadInfoPopupAsync() {
    return (await import('./bingoPopups')).BingoBoardInfoPopupController;
  }
}

export class BingoBoardModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BingoBoardApi).singleInstance();
    builder.registerType(BingoBoardVideoUrlProvider);
    builder.registerType(BingoBoardDataProvider).asSelf().as(IBingoBoardDataProvider).singleInstance();
    builder.registerType(BingoBoardPage).as(IBingoBoardPage).singleInstance();
  }
}
