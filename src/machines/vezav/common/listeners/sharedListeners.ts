import type { FreeSpinsPopupView } from '../../../framework/components/freeSpins/freeSpinsViews';
import {
  FreeSpinsEndDefaultPopupListener,
  FreeSpinsEndPopupListener,
  FreeSpinsStartDefaultPopupListener,
  FreeSpinsStartPopupListener,
  JackpotPopupListener,
  LockItLinkStartPopupListener,
  PaytablePopupListener,
  ReSpinsStartMessagePopupListener,
  reSpinsWinListener,
} from '../../../framework/components/listeners/popupListeners';
import { LockItLinkEventsEnd, type LockItLinkEventsStart } from '../../../framework/components/popups/popupMessages';
import type { FreeSpinsEndMessage, FreeSpinsStartMessage } from '../../../framework/core/messages/freeSpinsMessages';
import { RespinEventsEnd } from '../../../framework/core/messages/slotMessages';

export class LockItLinkEndPopupListener extends reSpinsWinListener(LockItLinkEventsEnd) {}
export class RespinEventsEndPopupListener extends reSpinsWinListener(RespinEventsEnd) {}
export class ReSpinsStartViewPopupListener extends ReSpinsStartMessagePopupListener {}
export class CommonFreeSpinsStartPopupListener extends FreeSpinsStartPopupListener {}
export class JackpotWonPopupListener extends JackpotPopupListener {}
export class LinesPaytablePopupListener extends PaytablePopupListener {}

/** Re-spins that a mini-game has won have been announced there. */
export class MiniGameAwareLockItLinkStartPopupListener extends LockItLinkStartPopupListener {
  protected override async handleLockItLinkEventsStart(message: LockItLinkEventsStart) {
    if (message.fromMinigame) this.releaseMessage(message);
    else await super.handleLockItLinkEventsStart(message);
  }
}

export class FreeSpinsModeEndPopupListener extends FreeSpinsEndPopupListener {
  protected override initializePopup(popup: FreeSpinsPopupView, message: FreeSpinsEndMessage) {
    super.initializePopup(popup, message);
    popup.setStateByMode(message.freeSpinModeId);
  }
}

/** Shows no popup, and leaves the machine as one would. */
export class FreeSpinsBackgroundStartPopupListener extends FreeSpinsStartDefaultPopupListener {
  protected override verifyPopupCanShow() {
    return false;
  }
  protected override releaseMessage(message: FreeSpinsStartMessage) {
    this.showFreeSpinsBg();
    this.sendCloseMessage(message);
    super.releaseMessage(message);
  }
}

export class SilentFreeSpinsEndPopupListener extends FreeSpinsEndDefaultPopupListener {
  protected override verifyPopupCanShow() {
    return false;
  }
}
