import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { type IPurchaseService, PurchaseServiceBase } from '../core/IPurchaseService';
import type { PaymentExtra } from '../core/Payment';
import { Purchase, purchaseOf, PurchaseStatus, PurchaseType, SkuType, statusOfState } from '../core/Purchase';
import { BillingHost, type WebPurchase } from './billingPlugins';

export class DozAdiPurchase extends Purchase {
  readonly purchaseType = PurchaseType.DOZ_ADI;
  orderId = '';
  signedData = '';
  signature = '';
  signedRequest = '';

  getUniqueKeys() {
    return [this.orderId];
  }

  getValues() {
    return { signedData: this.signedData, signature: this.signature, signedRequest: this.signedRequest };
  }
}

/** Buys through the cashier of the web page. */
export class DozAdiPurchaseService
  extends PurchaseServiceBase<DozAdiPurchase>
  implements IPurchaseService<DozAdiPurchase>
{
  private readonly host = inject(ExternalApi);
  private readonly plugins = new BillingHost();
  /** The open orders by their payloads, so that a late or doubled answer never ends another order. */
  private readonly orders = new Map<string | undefined, (purchase: DozAdiPurchase) => void>();
  private readonly listings: TaskCompletionSource<DozAdiPurchase[]>[] = [];

  async initialize() {
    const end = (status: PurchaseStatus) => (developerPayload: string) =>
      this.take(purchaseOf(DozAdiPurchase, { status, developerPayload }));
    this.host.waitForTransactionCallback = (answer: WebPurchase) => this.take(readPurchase(answer));
    this.host.cancelTransactionCallback = end(PurchaseStatus.CANCELED);
    this.host.transactionFailedCallback = end(PurchaseStatus.FAILED);
    this.host.getPurchasesResultFunction = (answers: WebPurchase[]) => {
      for (const listing of this.listings.splice(0)) listing.trySetResult(answers.map(readPurchase));
    };
    return !!this.plugins.find('cashier');
  }

  async isAvailable() {
    return true;
  }

  purchase(productId: string, { payload, authToken, transactionStatusEntity }: PaymentExtra) {
    return new Promise<DozAdiPurchase>((resolve) => {
      this.orders.set(payload, resolve);
      this.plugins
        .get('cashier')
        .pay({ productId, developerPayload: payload, authToken, cost: transactionStatusEntity?.cost }, this.host);
    });
  }

  fulfill({ orderId }: DozAdiPurchase) {
    return this.plugins.get('cashier').consume(orderId);
  }

  async getPurchases(skuType = SkuType.Undefined) {
    const cashier = this.plugins.find('cashier');
    if (!cashier || skuType === SkuType.Subscription) return [];
    const listing = new TaskCompletionSource<DozAdiPurchase[]>();
    this.listings.push(listing);
    cashier.getPurchases(this.host);
    return listing.task;
  }

  private take(purchase: DozAdiPurchase) {
    const end = this.orders.get(purchase.developerPayload);
    this.orders.delete(purchase.developerPayload);
    if (end) end(purchase);
    else if (purchase.status === PurchaseStatus.PURCHASED) this.purchaseRestored.emit(purchase);
  }
}

function readPurchase({ signedData, signature, signedRequest }: WebPurchase) {
  const { orderId, productId, developerPayload, purchaseState } = JSON.parse(signedData) as Record<string, string>;
  const about = {
    orderId,
    productName: productId,
    developerPayload,
    status: statusOfState(purchaseState),
    skuType: SkuType.InApp,
  };
  return purchaseOf(DozAdiPurchase, { ...about, signedData, signature, signedRequest });
}
