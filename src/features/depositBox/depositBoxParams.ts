import { StageParams } from '#app/stages/params/StageParams';
import type { DepositBoxCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { PaymentError } from '#framework/enums/PaymentError';
import { TransactionSource } from '#framework/enums/TransactionSource';
import type { PaymentPageModel } from '../common/payments/pages/PaymentPageModel';

export interface DepositBoxSubStageParams {
  readonly balance: number;
  readonly cap: number;
  balanceWithPromotion: number;
  readonly promoMultiplier: number;
  readonly seedMultiplier: number;
  readonly vaultSaleMultiplier: number;
  readonly isMaxedOut: boolean;
  paymentPage: PaymentPageModel<DepositBoxCurrencyInfo>;
  currencyInfo: DepositBoxCurrencyInfo;
  readonly migrationEndDate: Date | undefined;
  readonly tranFunnelId: string;
}

export class DepositBoxTryAgainParams extends StageParams {
  constructor(
    readonly transactionSource = TransactionSource.CONVERTER_DEFAULT_ZERO,
    readonly error = PaymentError.None,
  ) {
    super();
  }
}
