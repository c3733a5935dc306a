import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ISidePanelGameFactory } from '../common/sidePanel/sidePanelFactory';
import { TreasureHuntApi } from './TreasureHuntApi';
import { TreasureHuntDataProvider } from './TreasureHuntDataProvider';
import { TreasureHuntGate, TreasureHuntPanelFactory, TreasureHuntRemoteAssetsChecker } from './treasureHuntServices';

export class TreasureHuntModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(TreasureHuntApi).singleInstance();
    builder.registerType(TreasureHuntDataProvider).singleInstance();
    builder.registerType(TreasureHuntRemoteAssetsChecker).singleInstance();
    builder.registerType(TreasureHuntGate).singleInstance();
    builder.registerType(TreasureHuntPanelFactory).as(ISidePanelGameFactory);
  }
}
