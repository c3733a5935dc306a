import { ICraftingBadgeFactory } from '#app/lobby/icons/badges';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ICraftingBoxProvider, ICraftingFeatureChecker } from '../common/benefits/benefitSources';
import { ITabButtonFactory } from '../common/bottomPanel/tabButtons';
import { ICraftingBoxPopupController } from '../common/crafting/craftingBoxes';
import { ISkuDataProvider } from '../common/rewards/SkuDataProviderBase';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { CraftingDynamicAssetsProvider } from './art/CraftingDynamicAssetsProvider';
import { CraftingBoxPopupController } from './boxes/CraftingBoxPopupController';
import { CraftingBoxShop } from './boxes/CraftingBoxShop';
import { CraftingApi, CraftingChallengeApi, CraftingJokerApi } from './data/CraftingApi';
import { CraftingBoxSkuDataProvider } from './data/CraftingBoxSkuDataProvider';
import { CraftingClientEventStream } from './data/CraftingClientEventStream';
import { CraftingDataProvider } from './data/CraftingDataProvider';
import { CraftingErrorsEventStream } from './data/craftingErrors';
import {
  CraftingAssetsChecker,
  CraftingFeatureChecker,
  CraftingScreenAssetsChecker,
  CraftingScreenGate,
} from './data/CraftingFeatureChecker';
import { CraftingItemModelService } from './data/CraftingItemModelService';
import { CraftingMessageListener } from './data/CraftingMessageListener';
import { CraftingRecommendedItemState } from './data/craftingModels';
import {
  CraftingChallengeService,
  CraftingJokerService,
  CraftingScreenSourceHolder,
  CraftingWidgetTopItemHolder,
} from './data/craftingServices';
import { CraftingBadgeFactory } from './lobby/CraftingBadgeFactory';
import { CraftingTabButtonFactory } from './lobby/CraftingTabButtonFactory';
import { CraftReadyAnnouncer } from './lobby/CraftReadyAnnouncer';
import { CraftingPanelFactory } from './panel/CraftingPanelFactory';
import { CraftingCartService } from './pantry/CraftingCartService';
import { CraftingPantrySelectAvailabilityService } from './pantry/CraftingPantrySelectAvailabilityService';
import { CraftingBoosterService } from './points/CraftingBoosterService';
import { CraftingFlowHandler } from './screen/CraftingFlowHandler';
import { CraftingPageLauncher } from './screen/CraftingPageLauncher';
import { CraftingPopupManager } from './screen/CraftingPopupManager';
import { TipJarPopupManager } from './screen/TipJarPopupManager';
import { CraftingWidgetControllerFactory } from './widget/CraftingWidgetControllerFactory';

export class CraftingModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CraftingApi).singleInstance();
    builder.registerType(CraftingChallengeApi).singleInstance();
    builder.registerType(CraftingJokerApi).singleInstance();
    builder.registerType(CraftingChallengeService).singleInstance();
    builder.registerType(CraftingJokerService).singleInstance();
    builder.registerType(CraftingScreenSourceHolder).singleInstance();
    builder.registerType(CraftingWidgetTopItemHolder).singleInstance();
    builder.registerType(CraftingRecommendedItemState).singleInstance();
    builder.registerType(CraftingDataProvider).asSelf().as(IPlaysTurns).as(ICraftingBoxProvider).singleInstance();
    builder.registerType(CraftingBoxSkuDataProvider).as(ISkuDataProvider).singleInstance();
    builder.registerType(CraftingAssetsChecker).singleInstance();
    builder.registerType(CraftingFeatureChecker).asSelf().as(ICraftingFeatureChecker).singleInstance();
    builder.registerType(CraftingScreenAssetsChecker).singleInstance();
    builder.registerType(CraftingScreenGate).singleInstance();
    builder.registerType(CraftingItemModelService).singleInstance();
    builder.registerType(CraftingClientEventStream).singleInstance();
    builder.registerType(CraftingErrorsEventStream).singleInstance();
    builder.registerType(CraftingMessageListener).singleInstance().autoActivate();
    builder
      .registerType(CraftingBoxPopupController)
      .asSelf()
      .as(ICraftingBoxPopupController)
      .singleInstance()
      .autoActivate();
    builder.registerType(CraftingCartService).singleInstance();
    builder.registerType(CraftingBoxShop).singleInstance();
    builder.registerType(CraftingPanelFactory).as(ISidePanelGameFactory);
    builder.registerType(CraftingWidgetControllerFactory).as(IWidgetFactory);
    builder.registerType(CraftingDynamicAssetsProvider);
    builder.registerType(CraftingPantrySelectAvailabilityService).singleInstance();
    builder.registerType(CraftingBoosterService).singleInstance().autoActivate();
    builder.registerType(CraftingPageLauncher).singleInstance();
    builder.registerType(CraftingPopupManager).singleInstance();
    builder.registerType(TipJarPopupManager).singleInstance();
    builder.registerType(CraftingFlowHandler).singleInstance().autoActivate();
    builder.registerType(CraftReadyAnnouncer).singleInstance().autoActivate();
    builder.registerType(CraftingTabButtonFactory).as(ITabButtonFactory);
    builder.registerType(CraftingBadgeFactory).as(ICraftingBadgeFactory).singleInstance();
  }
}
