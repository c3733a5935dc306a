import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { FooterType, IconDescr, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { IconsDrawOrderComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { LateWinMessageComponent, WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { SlotBootstrapperBase } from '../common/assembly/SlotBootstrapperBase';
import { SlotModuleBase } from '../common/assembly/SlotModuleBase';
import { Slot108BurningWildsComponent } from './Slot108BurningWildsComponent';

export class Slot108SlotParams extends StandardSlotParams {
  override reelCount = 6;
  override lineCount = 5;
  override footerType = FooterType.BigButtons;
  override wildIcons = [0, 14, 15, 16, 17, 18, 19, 20, 21].map((id) => new IconDescr(id));
}

export class Slot108Module extends SlotModuleBase {
  protected override readonly slotParams = Slot108SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(LateWinMessageComponent).as(WinMessageComponent);
  }
}

export class Slot108Bootstrapper extends SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .addComponents(
        Slot108BurningWildsComponent,
        IconsDrawOrderComponent,
        RandomWinSoundComponent,
        TotalWinComponent,
        SlotStartSoundComponent,
      )
      .removeComponent(WildActivatorComponent);
  }
}

export const machine: Machine = { module: Slot108Module, bootstrapper: Slot108Bootstrapper };
