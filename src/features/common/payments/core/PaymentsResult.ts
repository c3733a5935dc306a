import { PaymentError } from '#framework/enums/PaymentError';

export enum PaymentStatusV2 {
  Failed,
  Success,
  Canceled,
  /** The player may have paid. If so, the recovery brings the goods. */
  InProcess,
}

/** How one purchase has ended. */
export class PaymentsResult {
  status = PaymentStatusV2.Failed;
  error = PaymentError.None;
  errorDescription: string | undefined;
  /** The store or the server gave no answer, so only a recovery pass can tell how it has ended. */
  isUnanswered = false;
  transactionId: number | undefined;
  transactionStatus: string | undefined;
  /** Names the store's purchase, without its proof. */
  purchaseData: string | undefined;

  constructor(
    readonly productType: string,
    readonly productName: string,
    readonly productCost: number,
  ) {}
}
