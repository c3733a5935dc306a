import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot309Module } from '../slot309/machine';

export class Slot309SlotComponentA extends kit.JackpotWinComponent {}
export class Slot309SlotComponentB extends kit.JackpotPanelFillComponent {}

export class Slot309SecondModule extends Slot309Module {
  protected override registerLandingAnimation(_builder: ContainerBuilder) {}
}

export class Slot309SecondBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponents(Slot309SlotComponentA, Slot309SlotComponentB);
  }
}

export const machine: kit.Machine = { module: Slot309SecondModule, bootstrapper: Slot309SecondBootstrapper };
