import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { NudgingComponent, registerNudgingReels } from '../../framework/components/nudging/NudgingComponent';
import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import type { Machine } from '../../framework/core/game/Machine';
import { IconsDrawOrderComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { FreeSpinsComponent } from '../../framework/wins/spins/FreeSpinsComponent';
import { RegularSpinComponent } from '../../framework/wins/spins/RegularSpinComponent';
import { LateWinMessageComponent, WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { NudgingMachineRegularSpinComponent } from '../common/NudgingMachineRegularSpinComponent';

export class NudgingMachineFreeSpinsComponent extends FreeSpinsComponent {
  protected override getBeginFreeSpinsEnterAction() {
    return new EmptyIntervalAction();
  }
}

export class NudgingMachineModule extends StandardSlotModule {
  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(NudgingMachineRegularSpinComponent).as(RegularSpinComponent);
    builder.registerType(NudgingMachineFreeSpinsComponent).as(FreeSpinsComponent);
  }
  protected override registerNudging(builder: ContainerBuilder) {
    registerNudgingReels(builder);
    builder.registerType(LateWinMessageComponent).as(WinMessageComponent);
  }
}

export class NudgingMachineBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertBefore(NudgingComponent, FreeSpinsFooterController)
      .insertAfter(IconsDrawOrderComponent, FreeSpinsStartPopupComponent)
      .addComponents(RandomWinSoundComponent, FreeSpinSoundSwitcher, TotalWinComponent, SlotStartSoundComponent);
  }
}

export const machine: Machine = { module: NudgingMachineModule, bootstrapper: NudgingMachineBootstrapper };
