import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { HttpClient, IHttpClient } from './HttpClient';
import type { HttpRequestMessage, HttpResponseMessageAdapter } from './httpMessages';
import type { HttpRequest } from './HttpRequest';
import type { HttpContentResponse } from './HttpResponse';

/** Sets up the new client of one request; may give a decorated one to send with. */
export type Configure = (client: HttpClient) => IHttpClient | void;

/**
 * Sends requests that are answered with text. One without a whole answer fails with `NoResponseException`, one with
 * a huge answer with `InvalidResponseException`; an answer with an error status is an answer.
 */
export interface IHttpService {
  getStringResponse(
    request: HttpRequest,
    token?: CancellationToken,
    configure?: Configure,
  ): Promise<HttpContentResponse<string>>;
  sendAsync(message: HttpRequestMessage, token?: CancellationToken): Promise<HttpResponseMessageAdapter>;
}
export const IHttpService = service<IHttpService>('IHttpService');
