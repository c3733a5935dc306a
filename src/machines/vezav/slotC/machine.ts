import * as kit from '../../kit';

export class SlotCModule extends kit.StandardSlotModule {}

export class SlotCBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.removeComponent(kit.WildActivatorComponent).addComponent(kit.FreeSpinSoundSwitcher);
  }
}

export const machine: kit.Machine = { module: SlotCModule, bootstrapper: SlotCBootstrapper };
