import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class Slot900Module extends kit.StandardSlotModule {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.FastSpinModule());
  }
}

export class Slot900Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().addComponent(kit.RandomWinSoundComponent);
  }
}

/** The demo machine, which has nothing that other machines lack. */
export const machine: kit.Machine = { module: Slot900Module, bootstrapper: Slot900Bootstrapper };
