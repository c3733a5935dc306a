import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { IMemoryBoardGameButtonSource } from '../common/bottomPanel/buttonSources';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { MemoryBoardGameAssetsProvider } from './MemoryBoardGameAssetsProvider';
import { MemoryBoardGameButtonSource } from './MemoryBoardGameButtonSource';
import { MemoryBoardGameLauncher, MemoryBoardGameOpener } from './MemoryBoardGameLauncher';
import { MemoryBoardGameService } from './MemoryBoardGameService';
import { MemoryBoardGameSpinManager } from './MemoryBoardGameSpinManager';
import { MemoryBoardGameUiControlFactory } from './MemoryBoardGameUiControlFactory';
import { MemoryBoardForceOpenPpController, MemoryBoardGameWalkthroughAvailability } from './memoryBoardPolicies';
import {
  IMemoryBoardGameSpinManager,
  IMemoryBoardGameWalkthroughAvailability,
  MemoryBoardGameFeatureChecker,
  MemoryBoardGameFeatureReadyController,
  MemoryBoardGamePanelFactory,
  MemoryGameWidgetFactory,
} from './memoryBoardServices';

export class MemoryBoardModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(MemoryBoardGameService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(MemoryBoardGameFeatureChecker).singleInstance();
    builder.registerType(MemoryBoardGameFeatureReadyController).singleInstance();
    builder.registerType(MemoryBoardGameUiControlFactory).singleInstance();
    builder.registerType(MemoryBoardGameAssetsProvider).externallyOwned();
    builder.registerType(MemoryBoardForceOpenPpController);
    builder.registerType(MemoryBoardGameSpinManager).as(IMemoryBoardGameSpinManager).singleInstance();
    builder
      .registerType(MemoryBoardGameWalkthroughAvailability)
      .as(IMemoryBoardGameWalkthroughAvailability)
      .singleInstance();
    builder.registerType(MemoryBoardGameLauncher).keyed(IBoardGameLauncher, FeatureType.RozudevOzederizSetMatchFeature);
    builder.registerType(MemoryBoardGameOpener).autoActivate();
    builder.registerType(MemoryBoardGameButtonSource).as(IMemoryBoardGameButtonSource).singleInstance();
    builder.registerType(MemoryBoardGamePanelFactory).as(ISidePanelGameFactory);
    builder.registerType(MemoryGameWidgetFactory).as(IWidgetFactory);
  }
}
