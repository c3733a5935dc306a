import { ControllerHostStage } from '#app/stages/ControllerHostStage';
import { XpMultiplierCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { PaymentType } from '#framework/enums/PaymentType';
import type { TransactionSource } from '#framework/enums/TransactionSource';
import type { BuyXpMultiplierResult } from '../pages/purchaseRecords';
import { OneOptionPageController, XpMultiplierPageUiControl } from './OneOptionPageController';

export interface BuyXpMultiplierParams {
  readonly multiplier: number;
  readonly source: TransactionSource;
}

export class BuyXpMultiplierController extends OneOptionPageController<XpMultiplierCurrencyInfo> {
  constructor(private readonly parameters: BuyXpMultiplierParams) {
    super({
      view: XpMultiplierPageUiControl,
      page: { sells: PaymentType.XpMultiplier },
      currency: XpMultiplierCurrencyInfo,
      source: parameters.source,
    });
  }

  protected override isWanted({ xpMultiplier }: XpMultiplierCurrencyInfo) {
    return xpMultiplier === this.parameters.multiplier;
  }

  protected describe({ xpMultiplier, durationInMinutes }: XpMultiplierCurrencyInfo) {
    return `x${xpMultiplier} XP for ${durationInMinutes} minutes`;
  }
}

export class BuyXpMultiplierSubStage extends ControllerHostStage<BuyXpMultiplierParams, BuyXpMultiplierResult> {
  protected readonly controller = BuyXpMultiplierController;
}
