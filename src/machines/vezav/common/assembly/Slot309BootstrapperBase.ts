import { InGameBonusComponent } from '../../../framework/components/bonus/InGameBonusComponent';
import { StartSlotPopupComponent } from '../../../framework/components/popups/startSlot';
import { RandomWinSoundComponent } from '../../../framework/wins/sounds/winSounds';
import { SlotComponentsExtensions } from './SlotComponentsExtensions';
import { StandardSlotBootstrapper } from './StandardSlotBootstrapper';

/** The list of machines with a greeting, jackpots and no bonus of their own. */
export class Slot309BootstrapperBase extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .removeComponent(InGameBonusComponent)
      .addComponents(StartSlotPopupComponent, RandomWinSoundComponent);
    SlotComponentsExtensions.addDefaultJackpotComponents(list);
  }
}
