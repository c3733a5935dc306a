import { enumTools } from '#core/records/enumTools';

/** Why a purchase did not go through. */
export enum PaymentError {
  None,
  PrevPurchaseNotConsumed,
  VerificationFailed,
  TransactionFailed,
  PurchaseFailed,
}
export const PaymentErrorTools = enumTools('PaymentError', PaymentError);
