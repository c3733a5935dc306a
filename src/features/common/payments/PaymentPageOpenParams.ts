import { type IViewContext } from '../../../app/ui/IViewContext';
import { type PaymentType } from '../../../framework/api/core/PaymentType';
import { type TransactionSource } from '../../../framework/api/core/TransactionSource';

export class PaymentPageOpenParams {
  constructor(
    readonly paymentType: PaymentType,
    readonly transactionSource: TransactionSource,
    readonly viewContext: IViewContext,
  ) {}
}
