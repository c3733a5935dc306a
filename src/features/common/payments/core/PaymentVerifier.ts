import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { delay } from '#core/tasks/tasks';
import { TransactionStatus } from '#framework/api/payments/transactions';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IPaymentTransactionApi } from '../IPaymentTransactionApi';
import { describeFailure, type Payment, PaymentError, VerifyStatus } from './Payment';
import { PaymentSettings } from './PaymentSettings';

/**
 * Has the server check the store's proof. Only the status `Failed` is a final refusal: any error, also one that the
 * server names, leaves the payment for another try, since the player has paid.
 */
export class PaymentVerifier {
  private readonly api = inject(IPaymentTransactionApi);
  private readonly session = inject(IGameSession);
  private readonly settings = inject(PaymentSettings);
  private readonly log = new Logger('PaymentVerifier');

  async verify(payment: Payment) {
    payment.verifyStatus = VerifyStatus.NEED_RETRY;
    const { userId } = this;
    for (let retries = 0; this.isOfCurrentPlayer(payment); retries++) {
      const status = await this.askAsync(payment);
      // After a change of player the goods wait for their owner, who is told of them then.
      if (this.userId !== userId) return;
      if (status !== undefined) payment.extra.userId = userId!;
      if (status === TransactionStatus.Completed) payment.verifyStatus = VerifyStatus.VERIFIED;
      if (status === TransactionStatus.Failed) payment.verifyStatus = VerifyStatus.UNRECOVERABLE;
      if (status !== TransactionStatus.Created || retries >= this.settings.inProcessRetryCount) return;
      await delay(this.settings.inProcessRetryTimeout);
    }
  }

  isOfCurrentPlayer({ extra }: Payment) {
    return extra.mayBelongTo(this.userId);
  }

  private get userId() {
    return this.session.sessionInfo?.userDbId;
  }

  /** The answer names the ticket that was paid. */
  private async askAsync(payment: Payment) {
    const { extra, purchase } = payment;
    try {
      const sentTicket = extra.isProofNeeded ? 0 : extra.transactionId;
      const { transactionTicket, status } = await this.api.updateTransactionAsync(sentTicket, purchase!.getValues());
      if (transactionTicket) extra.transactionId = transactionTicket;
      return status;
    } catch (error) {
      this.log.warn(`The server has not verified ${payment.productName}`, error);
      payment.error = PaymentError.VERIFY_FAILED_WITH_EXCEPTION;
      payment.errorDescription = describeFailure(error);
      return undefined;
    }
  }
}
export { PaymentVerifier as IPaymentVerifier };
