import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { BombStrikeApi } from './BombStrikeApi';
import { BombStrikeService } from './BombStrikeService';
import { CartavelStrikeGate, CartavelStrikePanelFactory } from './cartavelStrikeServices';

export class CartavelStrikeModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BombStrikeApi).singleInstance();
    builder.registerType(BombStrikeService).singleInstance();
    builder.registerType(CartavelStrikeGate).singleInstance();
    builder.registerType(CartavelStrikePanelFactory).as(ISidePanelGameFactory);
  }
}
