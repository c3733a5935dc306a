import { ui } from '#app/ui/controls/ui';
import { UntypedPopupLayout } from './FeaturePopupLayout';
import { jackpotWonScene } from './Features.scene';
import type { JackpotMessage } from './popupMessages';

/** The base of the jackpot popups that a listener fills from a message. */
export abstract class JackpotPopupBase extends UntypedPopupLayout {
  override autoCloseTime = 5000;
  jackpotId = 0;
  jackpotMultiplier = 1;

  init({ winAmount, jackpotId, jackpotMultiplier }: JackpotMessage) {
    this.jackpotId = jackpotId;
    this.jackpotMultiplier = jackpotMultiplier;
    this.setWin(winAmount);
    this.showCustomState(this.getShowState());
  }
  getShowState() {
    return `win_${this.jackpotId}`;
  }
}

export class JackpotWonPopup extends ui(JackpotPopupBase, jackpotWonScene) {}

export class JackpotDoubleWinPopup extends JackpotWonPopup {
  override getShowState() {
    return super.getShowState() + (this.jackpotMultiplier > 1 ? '_double' : '');
  }
}

export class JackpotMultiplierWinPopup extends JackpotWonPopup {
  override getShowState() {
    return `${super.getShowState()}_x${this.jackpotMultiplier}`;
  }
}
