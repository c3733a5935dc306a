import { inject } from '#core/di/inject';
import type { Type } from '#core/records/fields';
import { IDtoFormatter } from '#core/records/IDtoFormatter';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ExponentialRetryPolicy } from '#core/tasks/ExponentialRetryPolicy';
import { Retrier } from '#core/tasks/Retrier';
import { PaymentPageDto } from '#framework/api/payments/paymentPages';
import { TransactionStatusWithTicketResponse } from '#framework/api/payments/transactions';
import { IUriResolver } from '#framework/api/pipeline/IUriResolver';
import { IGameSession } from '#framework/services/session/IGameSession';
import { NoResponseException } from '#net/http/httpErrors';
import { HttpRequest, MediaTypes } from '#net/http/HttpRequest';
import { IHttpService } from '#net/http/IHttpService';
import { encodeFields, withQuery } from '#net/http/urls';
import type { IPaymentTransactionApi } from '../IPaymentTransactionApi';
import { IUpdateTransactionRequestProvider, type StoreData } from '../IUpdateTransactionRequestProvider';
import { type IPaymentPageApi, nameOfPage } from '../pages/PaymentPageApi';
import type { PageKey } from '../pages/PaymentPageModel';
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

  protected postAsync(url: string, fields: object, token?: CancellationToken) {
    const { sdkName, sdkVersion } = new PaymentFlowExtra();
    const request = HttpRequest.post(url, JSON.stringify({ sdkName, sdkVersion, ...fields }), MediaTypes.JSON);
    return this.sendAsync(TransactionStatusWithTicketResponse, request, token);
  }

  /** A repeat goes out under the session of the first try, so that it never reaches another player's ticket. */
  protected sendAsync<T extends Type>(answer: T, request: HttpRequest, token?: CancellationToken) {
    request.headers.set('sessionToken', this.session.sessionInfo?.sessionToken ?? '');
    const tryAsync = async () =>
      this.parseStringResponse(answer, await this.httpService.getStringResponse(request, token));
    return this.retrier.executeAsync(tryAsync, token);
  }
}

/** Reads the payment pages of these markets. */
export class PaymentPageServiceClient extends PaymentServiceClient implements IPaymentPageApi {
  constructor() {
    super(PaymentServiceUrls.getPaymentPageServiceUrl);
  }

  getPaymentPageAsync(key: PageKey, token?: CancellationToken) {
    const url = withQuery(this.serviceUrl, encodeFields({ paymentType: nameOfPage(key) }));
    return this.sendAsync(PaymentPageDto, HttpRequest.get(url), token);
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
