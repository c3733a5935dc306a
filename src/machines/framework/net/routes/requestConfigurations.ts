import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { InvalidOperationException } from '#core/errors';
import type { RecordClass } from '#core/records/fields';
import { MaasSpinResponseDto } from '../api/maasRecords';
import { IRequestDtoConfiguration } from './requestBodies';
import { type AnswerKind, IRouteRequestBuilderFactory, type RouteOptions } from './RouteRequestBuilder';
import type { IRouteRequest, SendRequest } from './routeRequests';

export interface IRequestConfiguration {
  readonly routeRequests: ReadonlyMap<string, IRouteRequest>;
}
export const IRequestConfiguration = service<IRequestConfiguration>('IRequestConfiguration');

/**
 * For routes with an answer of their own, registered before `MaasSpinModule`. In the constructor:
 * `this.register(this.request2(WheelAnswer, 'plain', 'wheel'))`.
 */
export abstract class RequestConfigurationBase implements IRequestConfiguration {
  private readonly builderFactory = inject(IRouteRequestBuilderFactory);
  readonly routeRequests = new Map<string, IRouteRequest>();

  protected register(request: IRouteRequest) {
    this.routeRequests.set(request.route, request);
  }

  protected request2<T extends object>(
    type: RecordClass<T>,
    kind: AnswerKind,
    route: string,
    options: RouteOptions = {},
  ) {
    return this.builderFactory.create(type, route).withRequest1(kind, options);
  }

  protected request3<T extends object>(
    type: RecordClass<T>,
    sendAsync: SendRequest<T>,
    kind: AnswerKind,
    route: string,
    options: RouteOptions = {},
  ) {
    return this.builderFactory.create(type, route).withRequest2(sendAsync, kind, options);
  }
}

/** A spin request for every route that has a body. */
export class MaasRequestConfiguration extends RequestConfigurationBase {
  constructor(type: RecordClass<MaasSpinResponseDto> = MaasSpinResponseDto) {
    super();
    for (const { requestDtoRoutes } of inject.all(IRequestDtoConfiguration)) {
      for (const route of requestDtoRoutes.keys()) this.register(this.request2(type, 'spin', route));
    }
  }
}

export class RequestConfigurationProvider {
  private readonly configurations = inject.all(IRequestConfiguration);

  /** Of several configurations that know the alias, the first holds. */
  getRequest(alias: string): IRouteRequest {
    const request = this.configurations.find(({ routeRequests }) => routeRequests.has(alias))?.routeRequests.get(alias);
    if (!request) throw new InvalidOperationException(`Request with alias ${alias} not found`);
    return request;
  }
}
export { RequestConfigurationProvider as IRequestConfigurationProvider };
