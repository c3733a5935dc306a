import { inject } from '#core/di/inject';
import { IDtoFormatter } from '#core/records/IDtoFormatter';
import { type CancellationToken } from '#core/tasks/CancellationToken';
import { ExponentialRetryPolicy } from '#core/tasks/ExponentialRetryPolicy';
import { Retrier } from '#core/tasks/Retrier';
import { TransactionStatusWithTicketResponse } from '#framework/api/payments/transactions';
import { IUriResolver } from '#framework/api/pipeline/IUriResolver';
import { IGameSession } from '#framework/services/session/IGameSession';
import { NoResponseException } from '#net/http/httpErrors';
import { HttpRequest, MediaTypes } from '#net/http/HttpRequest';
import { IHttpService } from '#net/http/IHttpService';
import { type IPaymentTransactionApi } from '../IPaymentTransactionApi';
import { IUpdateTransactionRequestProvider, type StoreData } from '../IUpdateTransactionRequestProvider';
import { PaymentFlowExtra } from './paymentFlowRecords';
import { PaymentServiceUrls, ServiceClientBase, ServiceResponseException } from './ServiceClientBase';

const mayPass = (error: unknown) =>
  error instanceof NoResponseException || (error instanceof ServiceResponseException && error.response.status >= 500);

/** The policy by which the payment services' calls are repeated. Each of them books once, however often it is sent. */
export class PaymentRetryPolicy extends ExponentialRetryPolicy {}

abstract class PaymentServiceClient extends ServiceClientBase {
  private readonly session = inject(IGameSession);
  private readonly retrier = new Retrier(inject(PaymentRetryPolicy), mayPass);

  constructor(urlOf: (base: string) => string) {
    super(urlOf(inject(IUriResolver).getBaseAddress('PaymentServices')), inject(IHttpService), inject(IDtoFormatter));
  }

  /** A repeat goes out under the session of the first try, so that it never reaches another player's ticket. */
  protected postAsync(url: string, fields: object, token?: CancellationToken) {
    const { sdkName, sdkVersion } = new PaymentFlowExtra();
    const request = HttpRequest.post(url, JSON.stringify({ sdkName, sdkVersion, ...fields }), MediaTypes.JSON);
    request.headers.set('sessionToken', this.session.sessionInfo?.sessionToken ?? '');
    const sendAsync = async () =>
      this.parseStringResponse(
        TransactionStatusWithTicketResponse,
        await this.httpService.getStringResponse(request, token),
      );
    return this.retrier.executeAsync(sendAsync, token);
  }
}

export class EPaymentsApiService extends PaymentServiceClient {
  constructor() {
    super(PaymentServiceUrls.getTolvUpdateTransactionServiceUrl);
  }
  updateTransactionAsync(transactionTicket: number, proof: object, token?: CancellationToken) {
    return this.postAsync(this.serviceUrl, { ...proof, transactionTicket }, token);
  }
}

/** The server's side of a purchase in the markets that sell through the payment flow. */
export class TransactionsFacade extends PaymentServiceClient implements IPaymentTransactionApi {
  private readonly updates = inject(EPaymentsApiService);
  private readonly requestProvider = inject(IUpdateTransactionRequestProvider);

  constructor() {
    super(PaymentServiceUrls.getTransactionsServiceUrl);
  }
  createTransactionAsync(paymentPageId: number, optionId: number, requestGUID: string, token?: CancellationToken) {
    return this.postAsync(this.serviceUrl, { paymentPageId, optionId, requestGUID }, token);
  }
  async updateTransactionAsync(ticket: number, storeData: StoreData, token?: CancellationToken) {
    return this.updates.updateTransactionAsync(
      ticket,
      this.requestProvider.getUpdateTransactionRequest(storeData),
      token,
    );
  }
  acknowledgeAsync(transactionTicket: number) {
    return this.postAsync(this.completeUrl('acknowledge'), { transactionTicket });
  }
  cancelAsync(transactionTicket: number) {
    return this.postAsync(this.completeUrl('cancel'), { transactionTicket });
  }
}
