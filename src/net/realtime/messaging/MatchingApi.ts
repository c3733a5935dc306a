import { inject } from '#core/di/inject';
import { string } from '#core/records/fields';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { HttpRequest, MediaTypes } from '../../http/HttpRequest';
import type { HttpContentResponse, HttpResponse } from '../../http/HttpResponse';
import { IHttpService } from '../../http/IHttpService';
import { readJson } from '../../http/readJson';
import { encodeFields } from '../../http/urls';
import { CommunicationException } from '../realtimeErrors';
import { type IMatchingApiObserver, UNAUTHORIZED } from './IMatchingApiObserver';

export type MatchingParameters = ReadonlyMap<string, string>;

export class MatchingResponse {
  /** The address of the WebSocket. */
  endpoint = '';
  polling = string();
}

export class MatchingApiException extends CommunicationException {
  // Hidden from whatever prints the error: the request holds the session, the text may hold a token.
  readonly #responseString: string | undefined;
  readonly #response: HttpResponse | undefined;

  constructor(message: string, responseString?: string, response?: HttpResponse, innerException?: unknown) {
    super(message, { cause: innerException });
    this.#responseString = responseString;
    this.#response = response;
  }

  get responseString() {
    return this.#responseString;
  }

  get response() {
    return this.#response;
  }

  get isUnauthorized(): boolean {
    return this.#response?.status === 401;
  }
}

/** Asks where the player's realtime service is. */
export class MatchingApi {
  private readonly http = inject(IHttpService);

  constructor(private readonly observer?: IMatchingApiObserver) {}

  async matchingAsync(
    url: string,
    parameters: MatchingParameters,
    token?: CancellationToken,
  ): Promise<MatchingResponse> {
    const form = encodeFields(Object.fromEntries(parameters));
    let response: HttpContentResponse<string> | undefined;
    try {
      response = await this.http.getStringResponse(
        HttpRequest.post(url, form, MediaTypes.X_WWW_FORM_URLENCODED),
        token,
      );
      const answer = readJson(MatchingResponse, response.ensureSuccess().content);
      if (!answer?.endpoint) throw new CommunicationException('The answer names no endpoint');
      return answer;
    } catch (error) {
      throw isCanceled(error) ? error : this.report(response, error);
    }
  }

  private report(response: HttpContentResponse<string> | undefined, cause: unknown): MatchingApiException {
    const failure = new MatchingApiException('The matching request failed', response?.content, response, cause);
    if (response && !response.isSuccess) {
      this.observer?.error(failure.isUnauthorized ? UNAUTHORIZED : String(response.status), failure, response.content);
    }
    return failure;
  }
}
