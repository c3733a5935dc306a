import { ITournamentsTopPanelController } from '#app/topPanel/topPanelFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { TournamentsApi } from './data/TournamentsApi';
import { TournamentsDynamicAssetsProvider, TournamentsDynamicConfigProvider } from './data/tournamentsArt';
import { TournamentsDataProvider } from './data/TournamentsDataProvider';
import { TournamentsAssetsChecker, TournamentsGate } from './data/tournamentsGate';
import { TournamentsMessageListener } from './data/TournamentsMessageListener';
import { TournamentsErrorsEventStream, TournamentsExceptionHandler } from './data/tournamentsReporting';
import { TournamentsTopPanelController } from './icon/TournamentsTopPanelController';
import { TournamentsFeatureListener } from './popups/TournamentsFeatureListener';
import { TournamentsPopupsManager } from './popups/TournamentsPopupsManager';
import { TournamentWidgetFactory } from './widget/tournamentWidgetFactory';

const services: (new () => object)[] = [
  TournamentsApi,
  TournamentsAssetsChecker,
  TournamentsDataProvider,
  TournamentsErrorsEventStream,
  TournamentsExceptionHandler,
  TournamentsGate,
];

export class TournamentsModule extends Module {
  load(builder: ContainerBuilder) {
    for (const type of services) builder.registerType(type).singleInstance();
    builder.registerType(TournamentsDynamicConfigProvider).externallyOwned();
    builder.registerType(TournamentsDynamicAssetsProvider).externallyOwned();
    builder.registerType(TournamentsMessageListener).singleInstance().autoActivate();
    builder.registerType(TournamentsFeatureListener).singleInstance().autoActivate();
    builder.registerType(TournamentsPopupsManager).singleInstance().autoActivate();
    builder.registerType(TournamentWidgetFactory).as(IWidgetFactory);
    // Each top panel gets its own.
    builder.registerType(TournamentsTopPanelController).as(ITournamentsTopPanelController);
  }
}
