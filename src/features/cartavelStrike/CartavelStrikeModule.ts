import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { IBoardGameLauncher } from '../common/barGames/IBoardGameLauncher';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { BombStrikeApi } from './BombStrikeApi';
import { BombStrikeService } from './BombStrikeService';
import {
  CartavelStrikeArt,
  CartavelStrikeGate,
  CartavelStrikeLauncher,
  CartavelStrikePanelFactory,
  CartavelStrikeWidgetFactory,
} from './cartavelStrikeServices';
import { CartavelStrikeWalkthroughController } from './CartavelStrikeWalkthroughController';
import { BoostersPaymentPageTriggerProvider } from './shop/BoostersPaymentPageTrigger';
import { CartavelStrikeShop } from './shop/CartavelStrikeShop';

export class CartavelStrikeModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BombStrikeApi).singleInstance();
    builder.registerType(BombStrikeService).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(CartavelStrikeGate).singleInstance();
    builder.registerType(CartavelStrikeWalkthroughController).singleInstance();
    builder.registerType(CartavelStrikeShop).singleInstance();
    builder.registerType(BoostersPaymentPageTriggerProvider).singleInstance();
    builder.registerType(CartavelStrikeArt).externallyOwned();
    builder
      .registerType(CartavelStrikeLauncher)
      .keyed(IBoardGameLauncher, FeatureType.CartavelStrike)
      .singleInstance()
      .autoActivate();
    builder.registerType(CartavelStrikePanelFactory).as(ISidePanelGameFactory);
    builder.registerType(CartavelStrikeWidgetFactory).as(IWidgetFactory);
  }
}
