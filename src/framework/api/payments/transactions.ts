import { enumTools } from '#core/records/enumTools';
import { enumOf } from '#core/records/fields';
import { ServerCommunicator } from '../pipeline/communicators';

export enum TransactionStatus {
  Unknown = 0,
  Created = 1,
  Completed = 2,
  Failed = 3,
}
export const TransactionStatusTools = enumTools('TransactionStatus', TransactionStatus);

export class TransactionStatusWithTicketResponse {
  transactionTicket = 0;
  status = enumOf(TransactionStatusTools, TransactionStatus.Unknown);
}

/** The services that settle purchases answer with bare records, and say why they refuse. */
export class PaymentServerCommunicator extends ServerCommunicator {}
