import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ArgumentException } from '#core/errors';
import { nullable, type RecordClass, string } from '#core/records/fields';
import { IRequestGuidManager } from './RequestGuidManager';

export class MaasRequest {
  requestGUID = string();
  // Only the spins of testers carry these.
  cheat = string();
  cheatValue = string();
}

export class MaasSpinRequest extends MaasRequest {
  /** The total bet. */
  spinBet = nullable(Number);
}

/** Builds the bodies of one route. Nothing is read before `build`, so each body has the bet and GUID of its moment. */
export class RequestDtoBuilder<T extends MaasRequest> {
  private readonly actions: ((body: T) => unknown)[] = [];
  private hasAutoGuid = false;

  constructor(
    private readonly type: RecordClass<T>,
    private readonly route: string,
    private readonly guidManager: IRequestGuidManager,
  ) {}

  set(action: (body: T) => unknown): this {
    this.actions.push(action);
    return this;
  }

  setAutoGuid(): this {
    this.hasAutoGuid = true;
    return this;
  }

  build(): T {
    const body = new this.type();
    for (const action of this.actions) action(body);
    if (this.hasAutoGuid) body.requestGUID = this.guidManager.getOrCreate(this.route);
    return body;
  }
}

export class RequestDtoBuilderFactory {
  private readonly guidManager = inject(IRequestGuidManager);

  create<T extends MaasRequest>(type: RecordClass<T>, route: string) {
    return new RequestDtoBuilder(type, route, this.guidManager);
  }
}
export { RequestDtoBuilderFactory as IRequestDtoBuilderFactory };

export interface IRequestDtoConfiguration {
  /** By route, what makes a new body. */
  readonly requestDtoRoutes: ReadonlyMap<string, () => object>;
}
export const IRequestDtoConfiguration = service<IRequestDtoConfiguration>('IRequestDtoConfiguration');

/** A machine without routes uses it. */
export class RequestDtoConfiguration implements IRequestDtoConfiguration {
  readonly requestDtoRoutes = new Map<string, () => object>();
}

type Configure<T extends MaasRequest> = (builder: RequestDtoBuilder<T>) => unknown;

/**
 * A machine declares its routes in the constructor:
 * `this.dtoForRoute(MaasRequest, MaasRoutes.FREE_SPIN, (body) => body.setAutoGuid())`.
 */
export abstract class RequestDtoConfigurationBase extends RequestDtoConfiguration {
  private readonly builderFactory = inject(RequestDtoBuilderFactory);

  protected dtoForRoute<T extends MaasRequest>(type: RecordClass<T>, route: string, configure: Configure<T>) {
    const builder = this.builderFactory.create(type, route);
    configure(builder);
    addRoute(this.requestDtoRoutes, route, () => builder.build());
  }

  protected dtoForRoutes<T extends MaasRequest>(
    type: RecordClass<T>,
    routes: readonly string[],
    configure: Configure<T>,
  ) {
    for (const route of routes) this.dtoForRoute(type, route, configure);
  }
}

/** The bodies of all routes of the machine. */
export class RequestDtoProvider {
  private readonly factories = new Map<string, () => object>();

  register({ requestDtoRoutes }: IRequestDtoConfiguration) {
    for (const [route, create] of requestDtoRoutes) addRoute(this.factories, route, create);
  }

  getDto(route: string): object {
    return this.factories.get(route)?.() ?? {};
  }
}
export { RequestDtoProvider as IRequestDtoProvider, RequestDtoProvider as IRequestDtoRegistrar };

function addRoute(routes: Map<string, () => object>, route: string, create: () => object) {
  if (routes.has(route)) throw new ArgumentException(`The route ${route} has a body already`);
  routes.set(route, create);
}
