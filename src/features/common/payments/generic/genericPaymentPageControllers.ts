import { TypeExtensions } from '#engine/text/TypeExtensions';
import { GenericPaymentPageCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { PaymentType } from '#framework/enums/PaymentType';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { GenericPaymentPageUiControl, OneOptionPageController } from './OneOptionPageController';

abstract class GenericPaymentPageControllerBase extends OneOptionPageController<GenericPaymentPageCurrencyInfo> {
  constructor(sells: PaymentType, tranFunnelId: string | undefined) {
    super({
      view: GenericPaymentPageUiControl,
      page: { sells },
      currency: GenericPaymentPageCurrencyInfo,
      source: TransactionSource.Unknown,
    });
    if (tranFunnelId) this.paymentsWriter = this.esWritersFactory.createPaymentsWriter(tranFunnelId);
  }

  protected describe() {
    const coins = this.paymentInfo.bundleRewards.getCoinsAmountExt();
    return coins ? `${TypeExtensions.toCommaSeparatedString(coins)} coins` : '';
  }
}

export class GenericPaymentPageController extends GenericPaymentPageControllerBase {
  constructor(tranFunnelId?: string) {
    super(PaymentType.GenericPage, tranFunnelId);
  }
}
export class GenericPaymentPageUpsellController extends GenericPaymentPageControllerBase {
  constructor(tranFunnelId?: string) {
    super(PaymentType.GenericPageUpsell, tranFunnelId);
  }
}
