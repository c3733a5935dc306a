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
import type { PopupViewClass } from '../../../framework/components/popups/FeaturePopupLayout';
import { PaytablePopupBase } from '../../../framework/components/popups/paytablePopups';
import { LockItLinkEventsEnd, type LockItLinkEventsStart } from '../../../framework/components/popups/popupMessages';
import type { FreeSpinsEndMessage, FreeSpinsStartMessage } from '../../../framework/core/messages/freeSpinsMessages';
import { RespinEventsEnd } from '../../../framework/core/messages/slotMessages';
import type { FooterEventsPaytablePressed } from '../../../framework/screen/footer/footerMessages';

export class LockItLinkEndPopupListener extends reSpinsWinListener(LockItLinkEventsEnd) {}
export class RespinEventsEndPopupListener extends reSpinsWinListener(RespinEventsEnd) {}
export class ReSpinsStartViewPopupListener extends ReSpinsStartMessagePopupListener {}
export class CommonFreeSpinsStartPopupListener extends FreeSpinsStartPopupListener {}
export class JackpotWonPopupListener extends JackpotPopupListener {}

/** Also tells on how many lines the player plays. */
export class LinesPaytablePopup extends PaytablePopupBase {
  postInitialize(linesCount: number, maxLinesCount: number) {
    if (linesCount < maxLinesCount) this.nodes.betTxt.text += ` (of ${maxLinesCount})`;
  }
}
export class LinesPaytablePopupListener extends PaytablePopupListener {
  constructor(view: PopupViewClass<LinesPaytablePopup> = LinesPaytablePopup) {
    super(view);
  }

  protected override initializePopup(popup: LinesPaytablePopup, message: FooterEventsPaytablePressed) {
    super.initializePopup(popup, message);
    const { linesCount, maxLinesCount } = this.currentSlot.gameEnvironment.betManager;
    popup.postInitialize(linesCount, maxLinesCount);
  }
}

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
