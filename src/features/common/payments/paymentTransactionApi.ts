import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PaymentServerCommunicator, TransactionStatusWithTicketResponse } from '#framework/api/payments/transactions';
import { post, restApi } from '#framework/api/pipeline/restApi';
import type { ServerType } from '#framework/enums/ServerType';
import type { IPaymentTransactionApi } from './IPaymentTransactionApi';
import { IUpdateTransactionRequestProvider, type StoreData } from './IUpdateTransactionRequestProvider';

const calls = {
  createTransactionAsync: post(
    'transaction',
    TransactionStatusWithTicketResponse,
    (paymentPageId: number, optionId: number, requestGUID: string) => ({ paymentPageId, optionId, requestGUID }),
  ),
  sendProofAsync: post(
    'transaction/update',
    TransactionStatusWithTicketResponse,
    (transactionTicket: number, proof: object) => ({ ...proof, transactionTicket }),
  ),
};

/** The transaction client of a service that sells through the stores. */
export const paymentTransactionApi = (server: ServerType | string) =>
  class PaymentTransactionApiBase
    extends restApi(server, calls, { communicator: PaymentServerCommunicator })
    implements IPaymentTransactionApi
  {
    readonly #requestProvider = inject(IUpdateTransactionRequestProvider);

    async updateTransactionAsync(ticket: number, storeData: StoreData, token?: CancellationToken) {
      return this.sendProofAsync(ticket, this.#requestProvider.getUpdateTransactionRequest(storeData), token);
    }
  };
