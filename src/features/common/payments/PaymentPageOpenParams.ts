import type { IViewContext } from '#app/ui/showing/IViewContext';
import type { PaymentType } from '#framework/enums/PaymentType';
import type { TransactionSource } from '#framework/enums/TransactionSource';

export class PaymentPageOpenParams {
  constructor(
    readonly paymentType: PaymentType,
    readonly transactionSource: TransactionSource,
    readonly viewContext: IViewContext,
  ) {}
}
