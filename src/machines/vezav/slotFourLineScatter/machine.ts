import { ProgressiveBonusComponent } from '../../bonus/minigame/ProgressiveBonusComponent';
import { ProgressPanelComponent } from '../../framework/components/progress/progressPanel';
import { StickyIconsOrderingComponent } from '../../framework/components/sticky/StickyIconsOrderingComponent';
import { IconDescr, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { TouchAreaComponent } from '../../framework/screen/touch/TouchAreaComponent';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { SlotComponentsExtensions } from '../common/assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { Slot129Constants } from '../common/slot129Pieces';
import { Slot129Module } from '../slot129/machine';

export class FourLineScatterSlotParams extends StandardSlotParams {
  override lineCount = 4;
  override scatterIcons = Slot129Constants.SCATTER_ICON_IDS.slice(0, 2).map((id) => new IconDescr(id));
}

export class FourLineScatterModule extends Slot129Module {
  protected override readonly slotParams = FourLineScatterSlotParams;
}

export class FourLineScatterBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    SlotComponentsExtensions.addLandingComponents(this.withCommonEdits()).insertChain(
      TouchAreaComponent,
      TotalWinComponent,
      StickyIconsOrderingComponent,
      ProgressPanelComponent,
      ProgressiveBonusComponent,
      FreeSpinSoundSwitcher,
      RandomWinSoundComponent,
      SlotStartSoundComponent,
    );
  }
}

export const machine: Machine = { module: FourLineScatterModule, bootstrapper: FourLineScatterBootstrapper };
