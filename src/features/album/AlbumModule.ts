import { IAlbumBadgeFactory, ICollectiblesIconSettings } from '#app/lobby/icons/badges';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { CollectiblesApi, JokerChestApi, StarConverterApi } from '#framework/api/album/CollectiblesApi';
import { StarStoreApi } from '#framework/api/album/StarStoreApi';
import {
  IAlbumSpecialItemBadgeController,
  IChestPopupController,
  ICollectiblesAlbumSettingsController,
  ICollectiblesDataProvider,
  ICollectiblesDynamicAssetsProvider,
} from '../common/album/albumServices';
import { IChestBenefitProvider } from '../common/benefits/benefitSources';
import { ITabButtonFactory } from '../common/bottomPanel/tabButtons';
import { ISkuDataProvider } from '../common/rewards/SkuDataProviderBase';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { AlbumGate, AlbumTabButtonFactory } from './albumGate';
import { AlbumAssetsPreloader } from './data/AlbumAssetsPreloader';
import { AlbumBadges, ChestSkuDataProvider } from './data/albumForOthers';
import {
  AlbumCollapseChestPopupAbilityController,
  AlbumLocalInfoStorage,
  ChestFullInfoProvider,
  ChestPopupAutoCloseChecker,
  CollectiblesEventStream,
  JokerChestService,
  PowerItemChaseDataProvider,
  StarBalanceInfoProvider,
  StarConverterDataProvider,
} from './data/albumServices';
import {
  AbsoluteIdConverter,
  AlbumSettingsManager,
  AlbumVideoAvailabilityChecker,
  CollectiblesAssetsChecker,
} from './data/AlbumSettingsManager';
import { CollectiblesDataProvider } from './data/CollectiblesDataProvider';
import { CollectiblesDynamicAssetsProvider } from './data/CollectiblesDynamicAssetsProvider';
import { StarStoreService } from './data/StarStoreService';
import { AlbumEventHandler } from './news/AlbumEventHandler';
import { AlbumPopupsQueue } from './news/AlbumPopupsQueue';
import { CollectiblesMessageListener } from './news/CollectiblesMessageListener';
import { AlbumPresence, LifeTimeScopeAlbumFactory } from './news/LifeTimeScopeAlbumFactory';
import { AlbumContentProvider, AlbumWidgetFactory } from './widget/albumWidgetServices';

export class AlbumModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CollectiblesApi).singleInstance();
    builder.registerType(StarStoreApi).singleInstance();
    builder.registerType(StarStoreService).singleInstance();
    builder.registerType(JokerChestApi).singleInstance();
    builder.registerType(StarConverterApi).singleInstance();
    builder.registerType(AlbumSettingsManager).asSelf().as(ICollectiblesAlbumSettingsController).singleInstance();
    builder.registerType(CollectiblesDataProvider).asSelf().as(ICollectiblesDataProvider).singleInstance();
    builder.registerType(CollectiblesDynamicAssetsProvider).asSelf().as(ICollectiblesDynamicAssetsProvider);
    builder.registerType(AlbumAssetsPreloader);
    builder.registerType(ChestSkuDataProvider).as(ISkuDataProvider).as(IChestBenefitProvider).singleInstance();
    builder
      .registerType(AlbumBadges)
      .as(IAlbumBadgeFactory)
      .as(ICollectiblesIconSettings)
      .as(IAlbumSpecialItemBadgeController)
      .singleInstance();
    builder.registerType(AlbumEventHandler).asSelf().as(IChestPopupController).singleInstance().autoActivate();
    builder.registerType(AlbumWidgetFactory).as(IWidgetFactory);
    builder.registerType(AlbumTabButtonFactory).as(ITabButtonFactory);
    for (const type of [
      AbsoluteIdConverter,
      AlbumCollapseChestPopupAbilityController,
      AlbumContentProvider,
      AlbumGate,
      AlbumLocalInfoStorage,
      AlbumPopupsQueue,
      AlbumPresence,
      AlbumVideoAvailabilityChecker,
      ChestFullInfoProvider,
      ChestPopupAutoCloseChecker,
      CollectiblesAssetsChecker,
      CollectiblesEventStream,
      CollectiblesMessageListener,
      JokerChestService,
      LifeTimeScopeAlbumFactory,
      PowerItemChaseDataProvider,
      StarBalanceInfoProvider,
      StarConverterDataProvider,
    ]) {
      builder.registerType(type as new () => object).singleInstance();
    }
  }
}
