import { inject } from '#core/di/inject';
import * as kit from '../../kit';

/** No icon wins this machine's jackpots. */
export class Slot205JackpotHelper extends kit.BaseJackpotHelper {
  readonly jackpotsCount = 4;
  override readonly jackpotProgressiveStateStartId = 0;
  readonly autoClosePopupDelay = inject(kit.IJackpotHelperConfig).delayAfterShowPopup;

  isJackpotIcon() {
    return false;
  }
}
