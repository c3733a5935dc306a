import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { XBlastApi } from './XBlastApi';
import { XBlastAssetsProvider } from './XBlastAssetsProvider';
import { XBlastBoardLauncher } from './XBlastBoardLauncher';
import { XBlastDataProvider } from './XBlastDataProvider';
import { RushWidgetFactory, XBlastFeatureReadyController, XBlastPanelFactory } from './xBlastServices';

export class XBlastModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(XBlastApi).singleInstance();
    builder.registerType(XBlastDataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(XBlastFeatureReadyController).singleInstance();
    builder.registerType(XBlastAssetsProvider).externallyOwned();
    builder.registerType(XBlastBoardLauncher).keyed(IBoardGameLauncher, FeatureType.BlastGameFeature);
    builder.registerType(XBlastPanelFactory).as(ISidePanelGameFactory);
    builder.registerType(RushWidgetFactory).as(IWidgetFactory);
  }
}
