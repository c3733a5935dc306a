import { TreatPointsCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { PaymentType } from '#framework/enums/PaymentType';
import { TransactionSource } from '#framework/enums/TransactionSource';
import {
  GenericPaymentPageUiControl,
  OneOptionPageController,
} from '../../common/payments/generic/OneOptionPageController';

/** Sells treats. */
export class TreatPointsPaymentPageController extends OneOptionPageController<TreatPointsCurrencyInfo> {
  constructor() {
    super({
      view: GenericPaymentPageUiControl,
      page: { sells: PaymentType.TreatPoints },
      currency: TreatPointsCurrencyInfo,
      source: TransactionSource.Unknown,
    });
  }
  protected describe({ treatPointsSkuData }: TreatPointsCurrencyInfo) {
    return `${treatPointsSkuData?.treatAmount ?? 0} treats`;
  }
  protected override coinsOf() {
    return 0;
  }
}
