import { ServerType } from '../../enums/ServerType';
import { post, restApi } from '../pipeline/restApi';
import { PaymentServerCommunicator, TransactionStatusWithTicketResponse } from './transactions';

export class InternalPurchaseServiceUpdateRequest {
  constructor(readonly transactionTicket: number) {}
}

/** Settles purchases that are paid with one of the game's own currencies. */
export class InternalPurchaseApi extends restApi(
  ServerType.InternalPurchase,
  {
    transactionUpdate: post(
      'transaction/update',
      TransactionStatusWithTicketResponse,
      (ticket: number) => new InternalPurchaseServiceUpdateRequest(ticket),
    ),
  },
  { communicator: PaymentServerCommunicator },
) {}
