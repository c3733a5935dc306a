import { inject } from '#core/di/inject';
import { BaseJackpotHelper, IJackpotHelperConfig } from '../../framework/components/jackpots/jackpotHelpers';

/** No icon wins this machine's jackpots. */
export class Slot205JackpotHelper extends BaseJackpotHelper {
  readonly jackpotsCount = 4;
  override readonly jackpotProgressiveStateStartId = 0;
  readonly autoClosePopupDelay = inject(IJackpotHelperConfig).delayAfterShowPopup;

  isJackpotIcon() {
    return false;
  }
}
