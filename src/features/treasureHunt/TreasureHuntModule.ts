import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import {
  TreasureHuntExtraWheelsBuyLauncher,
  TreasureHuntPaymentPageOpener,
} from './payment/TreasureHuntExtraWheelsBuyLauncher';
import { GuardianGameApi, TreasureHuntApi } from './TreasureHuntApi';
import { GuardianGameDataProvider, TreasureHuntDataProvider } from './TreasureHuntDataProvider';
import {
  TreasureHuntDynamicResourceProvider,
  TreasureHuntLauncher,
  TreasureHuntWidgetFactory,
  TreasureHuntGate,
  TreasureHuntPanelFactory,
  TreasureHuntRemoteAssetsChecker,
} from './treasureHuntServices';

export class TreasureHuntModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(TreasureHuntApi).singleInstance();
    builder.registerType(GuardianGameApi).singleInstance();
    builder.registerType(TreasureHuntDataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(GuardianGameDataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(TreasureHuntDynamicResourceProvider).externallyOwned();
    builder.registerType(TreasureHuntLauncher).keyed(IBoardGameLauncher, FeatureType.TreasureHunt);
    builder.registerType(TreasureHuntExtraWheelsBuyLauncher).singleInstance();
    builder.registerType(TreasureHuntPaymentPageOpener).autoActivate();
    builder.registerType(TreasureHuntWidgetFactory).as(IWidgetFactory);
    builder.registerType(TreasureHuntRemoteAssetsChecker).singleInstance();
    builder.registerType(TreasureHuntGate).singleInstance();
    builder.registerType(TreasureHuntPanelFactory).as(ISidePanelGameFactory);
  }
}
