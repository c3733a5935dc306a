import { int, string } from '#core/records/fields';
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

/** Free spins on one machine at one bet. */
export class BaseGameSkuRewardedResult {
  rewardId = string();
  machineId = int();
  settingId = int();
  status = string();
  betValue = 0;
  spinAmount = int();
}

export class MachineLabelInfo {
  constructor(
    public xmlId = int(),
    public gameId = int(),
    public tooltipTitle = string(),
    /** A format: {0} is the number of spins. */
    public tooltipText = string(),
  ) {}
}

export class StampCardBenefitOptionInfo<Status = unknown> {
  constructor(
    public availableForCurrentPaymentOption = false,
    public stampCardBenefitStatus?: Status,
  ) {}
}
