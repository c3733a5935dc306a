import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import { FooterType, IconDescr, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { IconsDrawOrderComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { TouchAreaComponent } from '../../framework/screen/touch/TouchAreaComponent';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class ThreeLineWildsSlotParams extends StandardSlotParams {
  override lineCount = 3;
  override footerType = FooterType.BigButtons;
  override wildIcons = [new IconDescr(2), new IconDescr(15)];
}

export class ThreeLineWildsModule extends StandardSlotModule {
  protected override readonly slotParams = ThreeLineWildsSlotParams;
}

export class ThreeLineWildsBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .insertAfter(IconsDrawOrderComponent, FreeSpinsStartPopupComponent)
      .insertChain(TouchAreaComponent, TotalWinComponent, FreeSpinSoundSwitcher)
      .addComponent(SlotStartSoundComponent);
  }
}

export const machine: Machine = { module: ThreeLineWildsModule, bootstrapper: ThreeLineWildsBootstrapper };
