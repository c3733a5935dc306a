import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class StandardAssemblyMachineModule extends kit.StandardSlotModule {
  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinsModule());
  }
}

export class StandardAssemblyBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .removeComponent(kit.FreeSpinsStartPopupComponent)
      .addComponent(kit.FreeSpinSoundSwitcher);
  }
}

export const machine: kit.Machine = {
  module: StandardAssemblyMachineModule,
  bootstrapper: StandardAssemblyBootstrapper,
};
