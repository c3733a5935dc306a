import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { DragonRunApi } from './DragonRunApi';
import { DragonRunService } from './DragonRunService';
import {
  DragonRunDynamicResourceProvider,
  DragonRunGate,
  DragonRunLauncher,
  DragonRunPanelFactory,
  DragonRunWidgetFactory,
} from './dragonRunServices';
import { DragonRunTutorialVideoUrlProvider } from './DragonRunTutorialVideoUrlProvider';

export class DragonRunModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DragonRunApi).singleInstance();
    builder.registerType(DragonRunService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(DragonRunGate).singleInstance();
    builder.registerType(DragonRunDynamicResourceProvider).externallyOwned();
    builder.registerType(DragonRunTutorialVideoUrlProvider);
    builder.registerType(DragonRunLauncher).keyed(IBoardGameLauncher, FeatureType.DragonRun);
    builder.registerType(DragonRunPanelFactory).as(ISidePanelGameFactory);
    builder.registerType(DragonRunWidgetFactory).as(IWidgetFactory);
  }
}
