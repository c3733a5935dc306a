import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { HttpBackend, HttpBackendResponse } from './HttpBackend';
import { HttpClientError, HttpRequestError, HttpResponseContentReadError } from './httpErrors';
import { HttpHeaders } from './HttpHeaders';
import type { HttpRequest } from './HttpRequest';
import { HttpContentResponse } from './HttpResponse';
import { AutoRequestResolver, type ContentResolver } from './resolvers';

export interface IHttpClient {
  /** Fails with an `HttpClientError` when no whole answer comes; one with an error status is an answer. */
  sendAsync<T>(
    request: HttpRequest,
    as: ContentResolver<T>,
    token?: CancellationToken,
  ): Promise<HttpContentResponse<T>>;
}

const requestResolver = new AutoRequestResolver();

export class HttpClient implements IHttpClient {
  readonly defaultRequestHeaders = new HttpHeaders();
  /** Milliseconds for a whole request, its content included; 0 is no limit. */
  timeout = 0;

  constructor(private readonly backend: HttpBackend) {}

  setTimeout(timeout: number): this {
    this.timeout = timeout;
    return this;
  }

  async sendAsync<T>(request: HttpRequest, as: ContentResolver<T>, token?: CancellationToken) {
    token?.throwIfCancellationRequested();
    const resolved = requestResolver.resolve(request, this.defaultRequestHeaders);
    const end = new CancellationTokenSource();
    using _ = token?.register(() => end.cancel());
    const timer = this.timeout ? setTimeout(() => end.cancel(), this.timeout) : undefined;
    let response: HttpBackendResponse | undefined;
    try {
      response = await withCancellation(this.backend.sendAsync(resolved, as.responseType, end.token), end.token);
      return new HttpContentResponse(response, await withCancellation(as.resolveAsync(response), end.token));
    } catch (error) {
      const isLate = end.isCancellationRequested;
      end.cancel(); // lets go of the connection
      token?.throwIfCancellationRequested();
      throw isLate ? this.timedOut(resolved) : failureOf(resolved, response, error);
    } finally {
      clearTimeout(timer);
    }
  }

  private timedOut(request: HttpRequest) {
    return new HttpRequestError(`${request.toString()} got no answer within ${this.timeout} ms`, request);
  }
}

function failureOf(request: HttpRequest, response: HttpBackendResponse | undefined, error: unknown) {
  if (error instanceof HttpClientError) return error;
  if (!response) return new HttpRequestError(`${request.toString()} got no answer`, request, error);
  return new HttpResponseContentReadError(`The answer to ${request.toString()} could not be read`, response, error);
}
