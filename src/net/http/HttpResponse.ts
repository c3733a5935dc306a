import { ArgumentException } from '#core/errors';
import { HttpResponseError } from './httpErrors';
import type { HttpHeaders } from './HttpHeaders';
import type { HttpRequest } from './HttpRequest';

export class HttpResponse {
  constructor(
    readonly request: HttpRequest,
    readonly status: number,
    readonly headers: HttpHeaders,
  ) {
    if (!Number.isFinite(status)) throw new ArgumentException('status');
  }

  get isSuccess() {
    return this.status >= 200 && this.status < 300;
  }

  ensureSuccess(): this {
    if (this.isSuccess) return this;
    throw new HttpResponseError(`${this.request.toString()} was answered with ${this.status}`, this);
  }
}

export class HttpContentResponse<T> extends HttpResponse {
  constructor(
    { request, status, headers }: HttpResponse,
    readonly content: T,
  ) {
    super(request, status, headers);
  }
}
