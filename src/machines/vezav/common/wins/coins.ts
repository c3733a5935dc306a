import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { SlotWinCreditor } from '../../../framework/core/game/SlotWinCreditor';
import { ISpinStopFooter } from '../../../framework/screen/footer/footerFacets';

/** Tells wins piece by piece, on a machine without the common win message. */
export interface ICoinsController {
  updateTotalWin(amount: number): void;
  /** Adds the amount to the balance that the player sees. */
  updateBalance(amount: number): void;
}
export const ICoinsController = service<ICoinsController>('ICoinsController');

/** Tells the footer a growing win, and credits parts of it. */
export class Slot276CoinsController implements ICoinsController {
  private readonly footer = inject(ISpinStopFooter);
  private readonly winCreditor = inject(SlotWinCreditor);

  updateTotalWin(amount: number) {
    this.footer.setWin(amount, amount);
  }

  updateBalance(amount: number) {
    this.winCreditor.creditPart(amount);
  }
}
