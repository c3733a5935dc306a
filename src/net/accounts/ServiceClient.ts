import { inject } from '#core/di/inject';
import { messageOf } from '#core/errors';
import type { RecordClass } from '#core/records/fields';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { InvalidResponseException, NoResponseException } from '../http/httpErrors';
import { HttpRequestMessage } from '../http/httpMessages';
import { HttpMethod } from '../http/HttpRequest';
import { IHttpService } from '../http/IHttpService';
import { readJson } from '../http/readJson';
import { joinUrl } from '../http/urls';
import {
  UnauthorizedException,
  UserServiceConnectionException,
  UserServiceException,
  UserServiceUnavailableException,
} from './accountErrors';

export interface ServiceCall {
  /** What its failures are called. */
  readonly name: string;
  readonly path: string;
  /** POST unless given. */
  readonly method?: HttpMethod;
  readonly body?: object;
  readonly sessionToken?: string;
}

/** Names the player to the user service, which looks for a cookie unless it is told to read the header. */
export function addSessionHeaders(headers: { set(name: string, value: string): unknown }, sessionToken: string) {
  headers.set('sessionToken', sessionToken);
  headers.set('use_custom_headers', '');
}

/** The base of the user service's clients. Their failures are all kinds of `UserServiceException`. */
export abstract class ServiceClient {
  constructor(
    private readonly baseUrl: string,
    private readonly httpService = inject(IHttpService),
  ) {}

  protected async askAsync<T extends object>(answer: RecordClass<T>, call: ServiceCall, token?: CancellationToken) {
    const text = await this.exchangeAsync(call, token);
    try {
      const record = readJson(answer, text) as T | undefined;
      if (!record) throw new InvalidResponseException('Response is empty');
      return record;
    } catch (error) {
      throw new UserServiceException(call.name, messageOf(error), 0, error);
    }
  }

  protected async tellAsync(call: ServiceCall, token?: CancellationToken) {
    await this.exchangeAsync(call, token);
  }

  private async exchangeAsync(call: ServiceCall, token?: CancellationToken): Promise<string> {
    const message = new HttpRequestMessage(call.method ?? HttpMethod.POST, joinUrl(this.baseUrl, call.path));
    if (call.sessionToken) addSessionHeaders(message.headers, call.sessionToken);
    message.content = call.body;
    const response = await this.httpService.sendAsync(message, token).catch((error: unknown) => {
      if (error instanceof NoResponseException) {
        throw new UserServiceConnectionException(call.name, error.message, 0, error);
      }
      throw error instanceof InvalidResponseException ? new UserServiceException(call.name, error.message) : error;
    });
    if (!response.isSuccess) throw refusalOf(call.name, response.statusCode);
    return response.readContentAsStringInternalAsync();
  }
}

function refusalOf(operation: string, status: number) {
  const values = [operation, `status ${status}`, status] as const;
  if (status >= 500) return new UserServiceUnavailableException(...values);
  return status === 401 ? new UnauthorizedException(...values) : new UserServiceException(...values);
}
