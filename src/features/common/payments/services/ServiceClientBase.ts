import { ArgumentException, ArgumentNullException, Exception, messageOf } from '#core/errors';
import type { Type, ValueOf } from '#core/records/fields';
import type { IDtoFormatter } from '#core/records/IDtoFormatter';
import { isCanceled } from '#core/tasks/CancellationToken';
import { NoResponseException } from '#net/http/httpErrors';
import type { HttpContentResponse } from '#net/http/HttpResponse';
import type { IHttpService } from '#net/http/IHttpService';

type Response = Pick<HttpContentResponse<string>, 'status' | 'content'>;

const statusTexts: Readonly<Record<number, string>> = {
  400: 'BadRequest',
  401: 'Unauthorized',
  402: 'PaymentRequired',
  403: 'Forbidden',
  404: 'Not Found',
  405: 'MethodNotAllowed',
  406: 'NotAcceptable',
  407: 'ProxyAuthenticationRequired',
  408: 'RequestTimeout',
  409: 'Conflict',
  410: 'Gone',
  411: 'LengthRequired',
  412: 'PreconditionFailed',
  413: 'RequestEntityTooLarge',
  414: 'RequestUriTooLong',
  415: 'UnsupportedMediaType',
  417: 'ExpectationFailed',
  422: 'UnprocessableEntity',
  423: 'Locked',
  426: 'UpgradeRequired',
  428: 'PreconditionRequired',
  429: 'TooManyRequests',
  431: 'RequestHeaderFieldsTooLarge',
  451: 'UnavailableForLegalReasons',
  500: 'Internal server error',
  501: 'NotImplemented',
  502: 'BadGateway',
  503: 'ServiceUnavailable',
  504: 'GatewayTimeout',
  505: 'HttpVersionNotSupported',
  507: 'InsufficientStorage',
  511: 'NetworkAuthenticationRequired',
};

abstract class ResponseException extends Exception {
  readonly #response: Response; // It is hidden from whatever prints the error, since its request holds the proof.

  constructor(response: Response, message: string, cause?: unknown) {
    super(message, { cause });
    this.#response = response;
  }

  get response() {
    return this.#response;
  }
}
export class ServiceResponseException extends ResponseException {
  constructor(response: Response, message = statusTexts[response.status] ?? String(response.status)) {
    super(response, message);
  }
}
export class ServiceResponseParseException extends ResponseException {
  constructor(response: Response, cause: unknown) {
    super(response, 'Failed to parse result.', cause);
  }
}

export class PaymentErrorMessages {
  static getErrorMessage(error: unknown): string {
    if (error instanceof NoResponseException) return 'Internet connection error.';
    if (error instanceof ServiceResponseException) {
      return `Failed response. Status code: ${error.response.status}. Response : ${error.response.content}`;
    }
    return isCanceled(error) ? 'Cancellation requested.' : `Exception : ${messageOf(error)}`;
  }
}

const combineUrl = (base: string, path: string) => `${base.replace(/\/+$/, '')}/${path}`;
const below = (path: string) => (base: string) => combineUrl(base, path);

export const PaymentServiceUrls = {
  combineUrl,
  getPaymentPageServiceUrl: below('payment-page-service/public'),
  getTransactionsServiceUrl: below('transaction-service/public/transaction'),
  getGoogleUpdateTransactionServiceUrl: below('android-api/transaction'),
  getAppleUpdateTransactionServiceUrl: below('ios/transaction'),
  getAmazonUpdateTransactionServiceUrl: below('amazon-api/public/transaction'),
  getTolvUpdateTransactionServiceUrl: below('epayments-api/public/transaction'),
  getFacebookUpdateTransactionServiceUrl: below('facebook-payments/public/transaction'),
};

/** The base of the payment services' clients, which talk over the HTTP service and not through the request conveyor. */
export class ServiceClientBase {
  protected readonly serviceUrl: string;

  constructor(
    serviceUrl: string,
    protected readonly httpService: Pick<IHttpService, 'getStringResponse'>,
    protected readonly dtoFormatter: IDtoFormatter,
  ) {
    if (!serviceUrl?.trim()) throw new ArgumentException('Service url cannot be empty. (serviceUrl)');
    if (!httpService) throw new ArgumentNullException('httpService');
    if (!dtoFormatter) throw new ArgumentNullException('dtoFormatter');
    this.serviceUrl = serviceUrl.replace(/\/+$/, '');
  }

  completeUrl(path: string) {
    return combineUrl(this.serviceUrl, path.replace(/^\/+/, ''));
  }

  parseStringResponse<T extends Type>(type: T, response: Response): ValueOf<T> {
    if (response.status !== 200) throw new ServiceResponseException(response);
    try {
      return this.dtoFormatter.deserializeFromObject(type, JSON.parse(response.content));
    } catch (error) {
      throw new ServiceResponseParseException(response, error);
    }
  }
}
