import { Module, type ContainerBuilder } from '#core/di/ContainerBuilder';
import { type IAlbumExtraPage, IStarStoreModelProvider, IStarStorePage } from '../albumHooks';
import { StarStoreModelProvider, StarStoreErrorsEventStream } from './StarStoreModelProvider';

class StarStorePage implements IAlbumExtraPage {
  readonly isAvailable = true;

  async loadPageAsync() {
    return (await import('./starStorePage')).StarStorePageController;
  }
  async loadInfoPopupAsync() {
    return (await import('./starStorePage')).StarShopInfoPopupController;
  }
}

export class StarStoreServicesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StarStoreModelProvider).asSelf().as(IStarStoreModelProvider).singleInstance();
    builder.registerType(StarStoreErrorsEventStream).singleInstance();
    builder.registerType(StarStorePage).as(IStarStorePage).singleInstance();
  }
}
