import { Exception } from '#core/errors';
import type { HttpRequest } from './HttpRequest';
import type { HttpResponse } from './HttpResponse';

export class HttpClientError extends Exception {
  constructor(
    message: string,
    readonly innerError?: unknown,
  ) {
    super(message, { cause: innerError });
  }
}

/** The request got no response. */
export class HttpRequestError extends HttpClientError {
  readonly #request: HttpRequest; // hidden from whatever prints the error: its headers hold the session

  constructor(message: string, request: HttpRequest, innerError?: unknown) {
    super(message, innerError);
    this.#request = request;
  }

  get request() {
    return this.#request;
  }
}

/** The response is not one that the caller takes. */
export class HttpResponseError extends HttpClientError {
  readonly #response: HttpResponse; // hidden from whatever prints the error

  constructor(message: string, response: HttpResponse, innerError?: unknown) {
    super(message, innerError);
    this.#response = response;
  }

  get response() {
    return this.#response;
  }
}

/** The response arrived, but its content could not be read. */
export class HttpResponseContentReadError extends HttpResponseError {}

/** There is no connection, the answer broke off, or its time has passed. */
export class NoResponseException extends Exception {}

/** Neither the expected record nor an error code can be read from the answer. */
export class InvalidResponseException extends Exception {}
