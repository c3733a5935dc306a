import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { ITabButtonFactory } from '../common/bottomPanel/tabButtons';
import { IRewardBehaviorController } from '../common/rewards/behaviors/IRewardExternalController';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { SnapsApi } from './data/SnapsApi';
import { SnapsDynamicAssetsInfoProvider } from './data/SnapsDynamicAssetsInfoProvider';
import { SnapsDynamicAssetsProvider } from './data/SnapsDynamicAssetsProvider';
import { SnapsBoostersRewardBehavior, SnapsService } from './data/SnapsService';
import { SnapsFeatureEventHandler } from './events/SnapsFeatureEventHandler';
import { SnapsMessageListener } from './events/SnapsMessageListener';
import { SnapsPaymentPageTrigger } from './events/SnapsPaymentPageTrigger';
import {
  AlbumButtonLocation,
  SnapsAssetsChecker,
  SnapsFeatureReadyController,
  SnapsPanelFactory,
  SnapsTabButtonFactory,
  SnapsWalkthroughService,
  SnapsWidgetFactory,
} from './snapsServices';
import { SnapsSidePanelTriggers } from './trail/SnapsSidePanelTriggers';

export class SnapsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SnapsApi).singleInstance();
    builder.registerType(SnapsService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(SnapsDynamicAssetsProvider).externallyOwned();
    builder.registerType(SnapsDynamicAssetsInfoProvider).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(SnapsAssetsChecker).singleInstance();
    builder.registerType(SnapsFeatureReadyController).singleInstance();
    builder.registerType(SnapsWalkthroughService).singleInstance();
    builder.registerType(AlbumButtonLocation).singleInstance();
    builder.registerType(SnapsSidePanelTriggers).singleInstance();
    builder.registerType(SnapsMessageListener).singleInstance();
    builder.registerType(SnapsFeatureEventHandler).singleInstance().autoActivate();
    builder.registerType(SnapsPaymentPageTrigger).singleInstance().autoActivate();
    builder.registerType(SnapsBoostersRewardBehavior).as(IRewardBehaviorController).singleInstance();
    builder.registerType(SnapsPanelFactory).as(ISidePanelGameFactory);
    builder.registerType(SnapsWidgetFactory).as(IWidgetFactory);
    builder.registerType(SnapsTabButtonFactory).as(ITabButtonFactory);
  }
}
