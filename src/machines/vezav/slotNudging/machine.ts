import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import * as kit from '../../kit';

export class NudgingMachineFreeSpinsComponent extends kit.FreeSpinsComponent {
  protected override getBeginFreeSpinsEnterAction() {
    return new EmptyIntervalAction();
  }
}

export class NudgingMachineModule extends kit.StandardSlotModule {
  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(kit.NudgingMachineRegularSpinComponent).as(kit.RegularSpinComponent);
    builder.registerType(NudgingMachineFreeSpinsComponent).as(kit.FreeSpinsComponent);
  }

  protected override registerNudging(builder: ContainerBuilder) {
    kit.registerNudgingReels(builder);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }
}

export class NudgingMachineBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertBefore(kit.NudgingComponent, kit.FreeSpinsFooterController)
      .insertAfter(kit.IconsDrawOrderComponent, kit.FreeSpinsStartPopupComponent)
      .addComponents(
        kit.RandomWinSoundComponent,
        kit.FreeSpinSoundSwitcher,
        kit.TotalWinComponent,
        kit.SlotStartSoundComponent,
      );
  }
}

export const machine: kit.Machine = { module: NudgingMachineModule, bootstrapper: NudgingMachineBootstrapper };
