import { inject } from '#core/di/inject';
import { ArgumentException } from '#core/errors';
import type { Type, ValueOf } from '#core/records/fields';
import { Signal } from '#core/signals/Signal';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import type { HttpClient } from '#net/http/HttpClient';
import { InvalidResponseException } from '#net/http/httpErrors';
import { HttpHeaders } from '#net/http/HttpHeaders';
import { HttpMethod, HttpRequest, MediaTypes } from '#net/http/HttpRequest';
import type { HttpContentResponse } from '#net/http/HttpResponse';
import { IHttpClientConfigurator } from '#net/http/IHttpClientConfigurator';
import { IHttpService } from '#net/http/IHttpService';
import { readJson } from '#net/http/readJson';
import { RetryDecorator } from '#net/http/RetryDecorator';
import { NoResponseRetryPolicy, ServerErrorRetryPolicy } from '#net/http/retryPolicies';
import type { RequestOptions } from '#net/http/rpc/RequestOptions';
import { RequestPlacement, type RpcAddress } from '#net/http/rpc/RpcAddress';
import { RpcCallResult } from '#net/http/rpc/RpcCallResult';
import type { UniformResponse } from '#net/http/rpc/UniformResponse';
import { encodeFields, type Fields, withQuery } from '#net/http/urls';
import { IGameSession } from '../../services/session/IGameSession';
import {
  ApiResponseException,
  errorCodeOf,
  isSessionError,
  ServerErrorException,
  ServerIncidentException,
} from './apiErrors';
import type { IRequestConveyor, IRequestConveyorWithAnalytics, RequestValues } from './IRequestConveyor';
import { IUriResolver } from './IUriResolver';
import { RecentHttpResponses } from './RecentHttpResponses';
import { IRequestProcessor } from './requestProcessors';

export class RequestConveyorWithAnalytics implements IRequestConveyorWithAnalytics {
  private readonly uris = inject(IUriResolver);
  private readonly http = inject(IHttpService);
  private readonly configurator = inject(IHttpClientConfigurator);
  private readonly processors = inject.all(IRequestProcessor);
  private readonly recentResponses = inject(RecentHttpResponses);

  async makeRequestAsync<T extends Type>(...values: RequestValues<T>): Promise<ValueOf<T>> {
    const [resultType, address, createParameters, serializer, mediaType, options, token] = values;
    const request = this.createRequest(address, createParameters(), serializer, mediaType);
    const send = this.processors.reduce(
      (inner, processor) => () => processor.process(inner, request),
      () => this.sendAsync(address, request, options, token),
    );
    const outcome = await send();
    outcome.ensureSuccess();
    this.recentResponses.holdResponse(outcome.httpResponse!);
    return dataOf(read(resultType, address, outcome.httpResponse!), address);
  }

  async makeRequestWithWrapExceptionAsync<T extends Type>(...values: RequestValues<T>): Promise<ValueOf<T>> {
    try {
      return await this.makeRequestAsync(...values);
    } catch (error) {
      if (isCanceled(error)) throw error;
      throw new ApiResponseException(`${nameOf(values[1])} failed`, { cause: error });
    }
  }

  private createRequest(
    address: RpcAddress,
    parameters: object,
    serializer?: (parameters: object) => string,
    mediaType = MediaTypes.X_WWW_FORM_URLENCODED,
  ): HttpRequest {
    const { method, placement } = address;
    const url = this.uris.resolve(address);
    const headers = new HttpHeaders(mediaType === MediaTypes.JSON ? [['Accept', mediaType]] : []);
    if (method === HttpMethod.POST) headers.set('Content-Type', mediaType);
    if (method === HttpMethod.GET || placement === RequestPlacement.QUERY_STRING) {
      return new HttpRequest(method, withQuery(url, encodeFields(parameters as Fields)), undefined, headers);
    }
    return new HttpRequest(method, url, serializer?.(parameters) ?? encodeFields(parameters as Fields), headers);
  }

  private async sendAsync(
    address: RpcAddress,
    request: HttpRequest,
    options?: RequestOptions,
    token?: CancellationToken,
  ) {
    const { method: httpMethod, headers } = address;
    const configure = (client: HttpClient) => {
      const isSessionLess = options?.isSessionLess;
      this.configurator.configure(client, { useTimeout: false, timeout: 0, httpMethod, headers, isSessionLess });
      // A POST may have been booked although its answer was lost: only its caller may repeat it.
      if (!options?.isRetryAllowed || httpMethod !== HttpMethod.GET) return client;
      return new RetryDecorator(client, [new ServerErrorRetryPolicy(), new NoResponseRetryPolicy()]);
    };
    try {
      return new RpcCallResult(address, await this.http.getStringResponse(request, token, configure));
    } catch (error) {
      return new RpcCallResult(address, undefined, undefined, error);
    }
  }
}

/** The conveyor for signed-in calls. It also reports when a server refuses the session. */
export class RequestConveyor extends RequestConveyorWithAnalytics implements IRequestConveyor {
  private readonly gameSession = inject(IGameSession);
  readonly sessionRefused = new Signal<[errorCode: number]>();

  override async makeRequestAsync<T extends Type>(...values: RequestValues<T>): Promise<ValueOf<T>> {
    const { sessionInfo } = this.gameSession;
    try {
      return await super.makeRequestAsync(...values);
    } catch (error) {
      const errorCode = errorCodeOf(error);
      // A late refusal of the former session says nothing about the new one.
      if (isSessionError(errorCode) && sessionInfo === this.gameSession.sessionInfo) {
        this.sessionRefused.emit(errorCode);
      }
      throw error;
    }
  }
}

function read<T extends Type>(type: T, address: RpcAddress, response: HttpContentResponse<string>) {
  const { communicator } = address;
  if (!communicator) throw new ArgumentException('A placeholder address cannot be called');
  const { content, status, isSuccess } = response;
  try {
    return isSuccess
      ? communicator.processResponse(type, content, { deserialize: readJson })
      : communicator.processErrorResponse(type, (record) => readJson(record, content), status);
  } catch (error) {
    if (!(error instanceof InvalidResponseException)) throw error;
    throw new InvalidResponseException(`${nameOf(address)} was answered with ${status}: ${error.message}`);
  }
}

function dataOf<T>(response: UniformResponse<T>, address: RpcAddress): T {
  const { isSuccessful, data, errorCode, incidentId } = response;
  if (!isSuccessful) {
    const error = new ServerErrorException(response);
    if (!incidentId) throw error;
    throw new ServerIncidentException(`${error.message}, incident ${incidentId}`, error, errorCode, incidentId);
  }
  if (data === undefined && !address.expectsNullData) {
    throw new InvalidResponseException(`${nameOf(address)} was answered without data`);
  }
  return data as T;
}

/** Names a call for the log. The query is left out, because it may hold tokens. */
const nameOf = ({ communicator, rpcMethod }: RpcAddress) => `${communicator?.serverType} ${rpcMethod.split('?', 1)[0]}`;
