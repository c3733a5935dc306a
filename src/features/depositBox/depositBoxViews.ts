import { Signal } from '#core/signals/Signal';
import { finishCollectScreen, informationScreen, noticePopup } from '../common/coinBox/coinBoxViews';
import {
  depositBoxFinishCollect,
  depositBoxInformation,
  depositBoxRecovery,
  depositBoxTryAgain,
} from './DepositBox.scene';

export class DepositBoxInformationScreen extends informationScreen(depositBoxInformation) {
  readonly migrationEnded = new Signal();

  /** A multiplier of 0.25 reads 25 percent. */
  setBalance(balance: number, balanceWithPromotion: number, promoMultiplier = 0) {
    // Without the rounding, 0.29 would read 28.
    this.showAmounts(balance, balanceWithPromotion, Math.trunc(Math.round(promoMultiplier * 1e8) / 1e6));
  }
}
export class DepositBoxFinishCollectScreen extends finishCollectScreen(depositBoxFinishCollect) {}
export class DepositBoxRecoveryPopup extends noticePopup(depositBoxRecovery) {}
export class DepositBoxTryAgainPopup extends noticePopup(depositBoxTryAgain) {}
