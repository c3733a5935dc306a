import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IDynamicAssetsInfoProvider } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { IDynamicAssetContentParser } from '#framework/assets/preloading/IDynamicAssetContentParser';
import { ITabButtonFactory } from '../common/bottomPanel/tabButtons';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { DavaZiridContentParser } from './art/DavaZiridContentParser';
import { DavaZiridFeatureAssetsProvider } from './art/DavaZiridFeatureAssetsProvider';
import {
  DavaZiridAssetsChecker,
  DavaZiridDynamicAssetsInfoProvider,
  DavaZiridFeatureReadyController,
} from './art/davaZiridGates';
import { DavaZiridApi } from './data/DavaZiridApi';
import { DavaZiridDataProvider } from './data/DavaZiridDataProvider';
import { DavaZiridService } from './data/DavaZiridService';
import { DavaZiridTabButtonFactory, DavaZiridWidgetFactory } from './davaZiridFactories';
import { DavaZiridLauncher } from './DavaZiridLauncher';

export class DavaZiridFeatureModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DavaZiridApi).singleInstance();
    builder.registerType(DavaZiridDataProvider).singleInstance();
    builder.registerType(DavaZiridService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(DavaZiridAssetsChecker).asSelf().keyed(IAssetsChecker, 'DavaZirid').singleInstance();
    builder.registerType(DavaZiridFeatureReadyController).singleInstance();
    builder.registerType(DavaZiridFeatureAssetsProvider);
    builder.registerType(DavaZiridDynamicAssetsInfoProvider).as(IDynamicAssetsInfoProvider).singleInstance();
    builder.registerType(DavaZiridContentParser).as(IDynamicAssetContentParser);
    builder.registerType(DavaZiridTabButtonFactory).as(ITabButtonFactory);
    builder.registerType(DavaZiridWidgetFactory).as(IWidgetFactory);
    builder.registerType(DavaZiridLauncher).singleInstance().autoActivate();
  }
}
