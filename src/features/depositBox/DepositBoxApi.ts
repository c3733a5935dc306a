import { date, int, list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

export class DepositBoxModel {
  coins = 0;
  cap = 0;
  /** The box is bought, and the player has not seen it collected. */
  purchased = false;
  purchasedCoinsAmount = 0;
  /** The least number of spins between two teasers. */
  spinCount = int();
  firstTime = false;
  migrationEndDate = date();
  /** A teaser shows when the box fills past one of these percentages. */
  toolTips = list(Number, []);
  openLevel = int();
  /** The share that a promotion adds to the coins: 0.5 is half as many again. */
  promotionMultiplier = 0;
  promotionDoubleSeed = 0;
  promotionVaultSale = 0;
  /** The share that a promocode adds. */
  vaultPromoMultiplier = 0;
  /** The client sets it when the load has failed. */
  isErrorOccurred = false;
}

export class DepositBoxApi extends restApi('DepositBox', {
  getDepositBoxAsync: get('deposit-box', DepositBoxModel),
  /** Tells that the player has seen the bought box. Its coins were booked with the purchase. */
  markCollectedAsync: post('collected', DepositBoxModel),
}) {}
