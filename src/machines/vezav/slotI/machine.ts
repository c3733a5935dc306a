import { ui } from '#app/ui/controls/ui';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { slotIBigIconScene } from './SlotI.scene';

export class SlotIBigIconUiControl extends ui(kit.BigIconControl, slotIBigIconScene) {}

export class SlotIModule extends kit.StandardSlotModule {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    kit.registerBigIcons(builder, [3, 4, 5, 6], 3);
    builder.registerType(kit.BigIconControlFactory, SlotIBigIconUiControl).as(kit.IBigIconControlFactory);
  }
}

export class SlotIBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().addComponent(kit.LowMachinesSharedComponent);
  }
}

export const machine: kit.Machine = { module: SlotIModule, bootstrapper: SlotIBootstrapper };
