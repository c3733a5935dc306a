import { ISlotSidePanelManager } from '#app/stages/slot/sideControllers';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { SlotSidePanelManager } from './SlotSidePanelManager';

export class SidePanelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SlotSidePanelManager).as(ISlotSidePanelManager).externallyOwned();
  }
}
