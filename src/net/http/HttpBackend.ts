import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { HttpResponseError } from './httpErrors';
import type { HttpBody, HttpRequest } from './HttpRequest';
import { HttpResponse } from './HttpResponse';

export type ResponseType = 'text' | 'arraybuffer';

/** A request whose body the platform can send. */
export interface ResolvedRequest extends HttpRequest {
  readonly body?: HttpBody;
}

/** The platform's way to make a request. */
export interface HttpBackend {
  /** Fails when no response comes. The token ends the request, the reading of its content included. */
  sendAsync(request: ResolvedRequest, type: ResponseType, token: CancellationToken): Promise<HttpBackendResponse>;
}
export const HttpBackend = service<HttpBackend>('HttpBackend');

/** A response whose content is still to be read, in the type that was asked for. */
export abstract class HttpBackendResponse extends HttpResponse {
  abstract readTextAsync(maxBytes: number): Promise<string>;
  abstract readBufferAsync(maxBytes: number): Promise<ArrayBuffer>;

  protected checkSize(bytes: number, maxBytes: number) {
    if (bytes <= maxBytes) return;
    throw new HttpResponseError(`The answer to ${this.request.toString()} is larger than ${maxBytes} bytes`, this);
  }
}
