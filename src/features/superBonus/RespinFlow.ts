import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import type { CoinsCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { PaymentType } from '#framework/enums/PaymentType';
import type { PaymentFlow, PurchaseOrder } from '../common/payments/pages/PaymentFlow';
import type { PaymentPageModel } from '../common/payments/pages/PaymentPageModel';
import type { IPaymentPageProvider } from '../common/payments/pages/PaymentPageProvider';

export interface IRespinPaymentCallback {
  onPaymentPageReceived(paymentPage: PaymentPageModel<CoinsCurrencyInfo>, oldCost: number): void;
  onPaymentPageFailed(): void;
  onRespinPurchased(): void;
  /** The player may have paid. */
  onRespinUnconfirmed(): void;
}
/** A state does its work, and then names the next one in `respinFlowState`. */
export interface IRespinFlowState {
  handle(flow: RespinFlow, token: CancellationToken): Promise<void>;
}
export class ExitState implements IRespinFlowState {
  async handle() {}
}

export class RespinFlow {
  respinFlowState: IRespinFlowState = new ExitState();
  private readonly source = new CancellationTokenSource();

  constructor(readonly paymentCallBack: IRespinPaymentCallback) {}

  async startRespinFlow(initialState: IRespinFlowState) {
    this.respinFlowState = initialState;
    while (!(this.respinFlowState instanceof ExitState)) await this.respinFlowState.handle(this, this.source.token);
  }

  cancel() {
    this.source.cancel();
  }
}

export class SuperBonusRespinPaymentPageState implements IRespinFlowState {
  constructor(private readonly pages: IPaymentPageProvider) {}

  /** The price is read while the wheel turns, and the player has not asked for it, so a failure is not told. */
  async handle(flow: RespinFlow, token: CancellationToken) {
    const page = await this.pages.getPaymentPageSilentAsync({ sells: PaymentType.SuperBonusRespin }, token);
    const former = await this.pages.getPaymentPageSilentAsync({ page: PaymentPageType.ReSpinMegaBonus }, token);
    if (page) flow.paymentCallBack.onPaymentPageReceived(page, former?.options[0]?.oldCost ?? 0);
    else flow.paymentCallBack.onPaymentPageFailed();
    flow.respinFlowState = new ExitState();
  }
}

export class SuperBonusRespinPurchaseState implements IRespinFlowState {
  constructor(
    private readonly payments: PaymentFlow<CoinsCurrencyInfo>,
    private readonly order: PurchaseOrder<CoinsCurrencyInfo>,
  ) {}

  async handle(flow: RespinFlow, token: CancellationToken) {
    const { isSuccessful, isUnconfirmed } = await this.payments.buyAsync(this.order, token);
    if (isSuccessful) flow.paymentCallBack.onRespinPurchased();
    if (isUnconfirmed) flow.paymentCallBack.onRespinUnconfirmed();
    flow.respinFlowState = new ExitState();
  }
}
