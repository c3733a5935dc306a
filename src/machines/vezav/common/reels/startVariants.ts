import { StartSlotPopupValidator } from '../../../framework/components/popups/startSlot';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { SlotStartSoundComponent } from '../../../framework/wins/sounds/startSounds';

/** Silent on a machine that opens with a scatter answer, whose own sounds follow. */
export class Slot180SlotStartSoundComponent extends SlotStartSoundComponent {
  protected override onSlotStarted() {
    if (!this.startGameResponse.spinResponse?.isScatter) super.onSlotStarted();
  }
}

/** A player who still has a scatter game to play is not greeted either. */
export class Slot277StartSlotPopupValidator extends StartSlotPopupValidator {
  override isEnable(response: SpinResponse) {
    return super.isEnable(response) && !response.isScatter;
  }
}
