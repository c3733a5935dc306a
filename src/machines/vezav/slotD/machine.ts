import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class SlotDModule extends kit.StandardSlotModule {
  protected override registerNudging(builder: ContainerBuilder) {
    kit.registerNudgingReels(builder);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }
}

export class SlotDBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponent(kit.FreeSpinSoundSwitcher)
      .insertBefore(kit.NudgingComponent, kit.FreeSpinsFooterController);
  }
}

export const machine: kit.Machine = { module: SlotDModule, bootstrapper: SlotDBootstrapper };
