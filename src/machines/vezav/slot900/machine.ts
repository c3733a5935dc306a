import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { Machine } from '../../framework/core/game/Machine';
import { FastSpinModule } from '../../framework/screen/fastSpin/FastSpinModule';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class Slot900Module extends StandardSlotModule {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new FastSpinModule());
  }
}

export class Slot900Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().addComponent(RandomWinSoundComponent);
  }
}

/** The demo machine, which has nothing that other machines lack. */
export const machine: Machine = { module: Slot900Module, bootstrapper: Slot900Bootstrapper };
