import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import type { PurchaseGoods } from './pages/PurchaseGoods';

export class BuyBoosterResult {
  /** Stands for a popup that was closed without a purchase. */
  static readonly UNDEFINED = new BuyBoosterResult(PurchasePopupResult.Undefined);

  constructor(
    readonly status: PurchasePopupResult,
    readonly bought?: PurchaseGoods,
  ) {}
}
