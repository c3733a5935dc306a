import { ProgressiveBonusComponent } from '../../bonus/minigame/ProgressiveBonusComponent';
import * as kit from '../../kit';
import { Slot129Module } from '../slot129/machine';

export class FourLineScatterSlotParams extends kit.StandardSlotParams {
  override lineCount = 4;
  override scatterIcons = kit.Slot129Constants.SCATTER_ICON_IDS.slice(0, 2).map((id) => new kit.IconDescr(id));
}

export class FourLineScatterModule extends Slot129Module {
  protected override readonly slotParams = FourLineScatterSlotParams;
}

export class FourLineScatterBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.addLandingComponents(this.withCommonEdits()).insertChain(
      kit.TouchAreaComponent,
      kit.TotalWinComponent,
      kit.StickyIconsOrderingComponent,
      kit.ProgressPanelComponent,
      ProgressiveBonusComponent,
      kit.FreeSpinSoundSwitcher,
      kit.RandomWinSoundComponent,
      kit.SlotStartSoundComponent,
    );
  }
}

export const machine: kit.Machine = { module: FourLineScatterModule, bootstrapper: FourLineScatterBootstrapper };
