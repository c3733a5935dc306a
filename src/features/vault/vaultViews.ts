import { finishCollectScreen, informationScreen, noticePopup } from '../common/coinBox/coinBoxViews';
import { vaultConfirmation, vaultFinishCollect, vaultInformation, vaultTryAgain } from './Vault2.scene';

export class Vault2InformationScreen extends informationScreen(vaultInformation) {
  /** A multiplier of 1.5 reads 50 percent. */
  setBalance(balance: number, balanceWithPromo: number, multiplier = 0) {
    this.showAmounts(balance, balanceWithPromo, multiplier ? Math.round(100 * (multiplier - 1)) : 0);
  }
}
export class Vault2FinishCollectScreen extends finishCollectScreen(vaultFinishCollect) {}
export class Vault2TryAgainPopup extends noticePopup(vaultTryAgain) {}
export class Vault2ConfirmationPopup extends noticePopup(vaultConfirmation) {}
