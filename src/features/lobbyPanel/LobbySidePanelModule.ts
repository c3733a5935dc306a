import { ILobbySidePanelMainController } from '#app/lobby/hosted/lobbyFeatures';
import { ILastPlayedMachines } from '#app/lobby/rooms/ILastPlayedMachines';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ILobbySidePanelGate, ISubscriptionChecker } from '../common/lobbyPanel/sidePanelGuests';
import { MachineDownloadIndicatorController } from './machines/MachineDownloadIndicatorController';
import { IntelligencePropertiesApi, RecommendedSlotService } from './machines/RecommendedSlotService';
import { LobbySidePanelArt, LobbySidePanelGate } from './sidePanel/LobbySidePanelArt';
import { LobbySidePanelMainController } from './sidePanel/LobbySidePanelMainController';
import { SubscriptionChecker } from './sidePanel/SubscriptionChecker';

export class LobbySidePanelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LobbySidePanelMainController).as(ILobbySidePanelMainController).externallyOwned();
    builder.registerType(LobbySidePanelGate).as(ILobbySidePanelGate).singleInstance();
    builder.registerType(LobbySidePanelArt).externallyOwned();
    builder.registerType(SubscriptionChecker).as(ISubscriptionChecker);
    builder.registerType(IntelligencePropertiesApi).singleInstance();
    builder.registerType(RecommendedSlotService).as(ILastPlayedMachines).singleInstance().autoActivate();
    builder.registerType(MachineDownloadIndicatorController).singleInstance().autoActivate();
  }
}
