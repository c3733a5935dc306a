import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { FreeSpinsModule } from '../../framework/components/freeSpins/freeSpinsModules';
import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import type { Machine } from '../../framework/core/game/Machine';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class StandardAssemblyMachineModule extends StandardSlotModule {
  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new FreeSpinsModule());
  }
}

export class StandardAssemblyBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(WildActivatorComponent)
      .removeComponent(FreeSpinsStartPopupComponent)
      .addComponent(FreeSpinSoundSwitcher);
  }
}

export const machine: Machine = { module: StandardAssemblyMachineModule, bootstrapper: StandardAssemblyBootstrapper };
