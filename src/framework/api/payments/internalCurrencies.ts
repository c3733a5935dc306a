import { enumTools } from '#core/records/enumTools';
import { enumOf, list, string } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

/** What the game's own shops take in place of money. */
export enum InternalPurchaseCurrency {
  Undefined = 0,
  Stars = 1,
}
export const InternalPurchaseCurrencyTools = enumTools('InternalPurchaseCurrency', InternalPurchaseCurrency);

export class InternalPurchaseBalanceUpdateDto {
  currencyId = 0;
  balance = 0;
  rewardResults = list(SkuReward, []);
}

export class CurrencyBalanceChange {
  static readonly KEY = 'InternalPurchase.BalanceChanged';

  currencyId = enumOf(InternalPurchaseCurrencyTools, InternalPurchaseCurrency.Undefined);
  delta = 0;
  newBalance = 0;
  eventType = string();
}

export class CurrencyBalance {
  constructor(
    public currency = enumOf(InternalPurchaseCurrencyTools, InternalPurchaseCurrency.Undefined),
    public balance = 0,
  ) {}
}

export class CurrencyBalanceUpdateInfo {
  readonly balanceUpdateInfo = new Map<InternalPurchaseCurrency, number>();

  constructor({ balanceUpdates = [] }: { readonly balanceUpdates?: readonly InternalPurchaseBalanceUpdateDto[] }) {
    for (const { currencyId, balance } of balanceUpdates) {
      const currency = InternalPurchaseCurrencyTools.tryParse(String(currencyId));
      this.balanceUpdateInfo.set(currency ?? InternalPurchaseCurrency.Undefined, balance);
    }
  }
}
