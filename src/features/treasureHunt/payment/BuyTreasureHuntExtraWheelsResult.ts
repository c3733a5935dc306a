import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import type { PurchaseOutcome } from '../../common/payments/pages/PurchaseGoods';
import { TreasureHuntPaymentPageReferrer } from '../treasureHuntServices';

export class BuyTreasureHuntExtraWheelsResult {
  constructor(
    readonly status = PurchasePopupResult.Undefined,
    readonly referrer = TreasureHuntPaymentPageReferrer.ProgressPanelInMachine,
    readonly extraWheelsAmount = 0,
  ) {}

  /** A purchase that has brought no wheels counts as an error. */
  static of(
    status: PurchasePopupResult,
    referrer: TreasureHuntPaymentPageReferrer,
    purchase?: Pick<PurchaseOutcome, 'newExtraPicks'>,
  ) {
    if (status !== PurchasePopupResult.Purchased) return new BuyTreasureHuntExtraWheelsResult(status, referrer);
    if (!purchase) return new BuyTreasureHuntExtraWheelsResult(PurchasePopupResult.Undefined, referrer);
    if (!purchase.newExtraPicks) return new BuyTreasureHuntExtraWheelsResult(PurchasePopupResult.Error, referrer);
    return new BuyTreasureHuntExtraWheelsResult(status, referrer, purchase.newExtraPicks.pickAmount);
  }
}
