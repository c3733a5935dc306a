import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { AlbumCards, CollectiblesControlFactory } from '../cards/AlbumCards';
import { AlbumPopupManager } from '../popups/AlbumPopupManager';
import { ICollectiblesControllerFactory } from '../screen/CollectiblesScreenManager';
import {
  VarnicaAscensionCollectiblesControllerFactory,
  VudavEzozodCollectiblesControllerFactory,
} from './controllerFactories';
import { LuckyItemModule } from './LuckyItemModule';

export class VarnicaAscensionAlbumModule extends Module {
  load(builder: ContainerBuilder) {
    builder
      .registerType(VarnicaAscensionCollectiblesControllerFactory)
      .as(ICollectiblesControllerFactory)
      .singleInstance();
    builder.registerModule(new LuckyItemModule());
    builder.registerModule(new AlbumControllersModule());
  }
}
export class VudavEzozodAlbumModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(VudavEzozodCollectiblesControllerFactory).as(ICollectiblesControllerFactory).singleInstance();
    builder.registerModule(new LuckyItemModule());
    builder.registerModule(new AlbumControllersModule());
  }
}
/** What both themes need while a screen of the album is open. */
export class AlbumControllersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CollectiblesControlFactory).singleInstance();
    builder.registerType(AlbumCards).singleInstance();
    builder.registerType(AlbumPopupManager);
  }
}
