import { Exception } from '#core/errors';
import { int, record } from '#core/records/fields';
import { type Purchase, UnknownPurchase } from '../core/Purchase';

export class ProductInfo {
  mobileProductName = '';
  pageAttributeId = int();
}

export class PaymentFlowExtra {
  readonly sdkName = 'Rvx.PaymentFlow';
  readonly sdkVersion = '4.0.0';
  transactionTicket = int();
  mobileProductName = '';
  pageAttributeId = int();

  setProductInfo({ mobileProductName, pageAttributeId }: ProductInfo) {
    Object.assign(this, { mobileProductName, pageAttributeId });
  }
}

export class TransactionTicketInfo {
  productInfo = record(ProductInfo);
  transactionTicket = int();
}

export enum PurchaseState {
  CancelledByUser,
  PurchaseCompleted,
  AlreadyAcknowledged,
}

export class PurchaseResult {
  state = PurchaseState.CancelledByUser;
  purchase: Purchase = new UnknownPurchase();
  paymentTransaction = new TransactionTicketInfo();
}

export enum ProductType {
  Consumable,
  Subscription,
}

export class RecoverablePurchase {
  constructor(
    readonly mobileProductName: string,
    readonly productType: ProductType,
  ) {}
}

export class PendingPurchaseException extends Exception {
  constructor(
    readonly productName: string,
    readonly transactionTicket = 0,
  ) {
    super(`Cannot complete transaction for Pending status purchases. Product name : '${productName}' .`);
  }
}
