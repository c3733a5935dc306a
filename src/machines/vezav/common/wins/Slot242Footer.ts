import { SlotFooterController } from '../../../framework/screen/footer/SlotFooterController';

/** Leaves the win as it is while re-spins run. */
export class Slot242Footer extends SlotFooterController {
  override setWin(win: number, freeSpinsWin = 0) {
    if (!this.isInReSpin) super.setWin(win, freeSpinsWin);
  }

  override resetWin() {
    if (!this.isInReSpin) super.resetWin();
  }
}
