import { inject } from '#core/di/inject';
import { HttpMethod } from '#net/http/HttpRequest';
import type { IServerCommunicator } from '#net/http/rpc/IServerCommunicator';
import { RequestPlacement, RpcAddress } from '#net/http/rpc/RpcAddress';
import { IRequestConveyor, IRequestConveyorWithAnalytics } from './IRequestConveyor';

/** Builds the addresses of one server. */
export abstract class ServerClient {
  protected abstract readonly requestConveyor: IRequestConveyorWithAnalytics;

  constructor(protected readonly serverCommunicator: IServerCommunicator) {}

  protected createAddressGet(path: string) {
    return RpcAddress.create(this.serverCommunicator, path, RequestPlacement.QUERY_STRING, HttpMethod.GET);
  }

  protected createAddressPost(path: string) {
    return RpcAddress.create(this.serverCommunicator, path, RequestPlacement.WEB_FORMS, HttpMethod.POST);
  }

  protected createAddressPostWithQueryString(path: string) {
    return RpcAddress.create(this.serverCommunicator, path, RequestPlacement.QUERY_STRING, HttpMethod.POST);
  }
}

/** The base of clients that also work before the sign-in. */
export class ApiBase extends ServerClient {
  protected readonly requestConveyor = inject(IRequestConveyorWithAnalytics);
}

/** The base of clients whose calls need a valid session. */
export class ApiBaseWithSessionCheck extends ServerClient {
  protected readonly requestConveyor = inject(IRequestConveyor);
}
