import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { TransactionStatusWithTicketResponse } from '#framework/api/payments/transactions';
import type { StoreData } from './IUpdateTransactionRequestProvider';

/** The server's side of a purchase in a store. */
export interface IPaymentTransactionApi {
  /** Call it before the store is asked. A repeat with the same GUID gives the same ticket. */
  createTransactionAsync(
    paymentPageId: number,
    optionId: number,
    requestGUID: string,
    token?: CancellationToken,
  ): Promise<TransactionStatusWithTicketResponse>;
  /** Proves the purchase with what the store has answered. It may be repeated: the goods are booked once. */
  updateTransactionAsync(
    ticket: number,
    storeData: StoreData,
    token?: CancellationToken,
  ): Promise<TransactionStatusWithTicketResponse>;
}
export const IPaymentTransactionApi = service<IPaymentTransactionApi>('IPaymentTransactionApi');
