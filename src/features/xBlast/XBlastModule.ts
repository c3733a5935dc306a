import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { XBlastApi } from './XBlastApi';
import { XBlastAssetsProvider } from './XBlastAssetsProvider';
import { XBlastDataProvider } from './XBlastDataProvider';
import { RushWidgetFactory, XBlastFeatureReadyController, XBlastPanelFactory } from './xBlastServices';

export class XBlastModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(XBlastApi).singleInstance();
    builder.registerType(XBlastDataProvider).singleInstance();
    builder.registerType(XBlastFeatureReadyController).singleInstance();
    builder.registerType(XBlastAssetsProvider).externallyOwned();
    builder.registerType(XBlastPanelFactory).as(ISidePanelGameFactory);
    builder.registerType(RushWidgetFactory).as(IWidgetFactory);
  }
}
