import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class SlotEModule extends kit.StandardSlotModule {
  protected override registerSticky(builder: ContainerBuilder) {
    kit.registerStickyIcons(builder);
  }
}

export class SlotEBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .moveBefore(kit.FreeSpinsFooterController, kit.FooterEventsComponent)
      .addComponents(
        kit.UpdateIconSystemComponent,
        kit.RandomWinSoundComponent,
        kit.SlotStartSoundComponent,
        kit.FreeSpinSoundSwitcher,
        kit.TotalWinComponent,
      );
  }
}

export const machine: kit.Machine = { module: SlotEModule, bootstrapper: SlotEBootstrapper };
