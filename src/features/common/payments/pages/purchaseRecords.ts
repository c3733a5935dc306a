import type { CoinsCurrencyInfo } from '#framework/api/payments/currencyInfos';

export class BuyProductResultBase {
  constructor(public successfulPurchase = false) {}
}
export class BuyCoinsResult extends BuyProductResultBase {}
export type BuyXpMultiplierResult = BuyProductResultBase;

export class PersonalOfferPurchaseResult extends BuyProductResultBase {
  amount = 0;
  closeClicked = false;
  /** The price of the offer's default option, if it holds coins. */
  coinsCurrencyInfo: CoinsCurrencyInfo | undefined;
  needAreYouSure = false;
}
