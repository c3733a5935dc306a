import { HttpMethod } from '../HttpRequest';
import type { IServerCommunicator } from './IServerCommunicator';

/** Where the parameters of a request travel. */
export enum RequestPlacement {
  QUERY_STRING,
  WEB_FORMS,
}

/** One endpoint of a server. */
export class RpcAddress {
  /** An answer without data is a success. */
  expectsNullData = false;

  constructor(
    /** Reads the answers and names the server; a placeholder has none. */
    readonly communicator: IServerCommunicator | undefined,
    /** The path below the server's base address; it may bring a query. */
    readonly rpcMethod: string,
    readonly placement: RequestPlacement,
    readonly method = HttpMethod.POST,
    /** Sent with every request to this address. */
    readonly headers: Readonly<Record<string, string>> = {},
  ) {}

  static create(
    communicator: IServerCommunicator,
    rpcMethod: string,
    placement: RequestPlacement,
    method?: HttpMethod,
  ) {
    return new RpcAddress(communicator, rpcMethod, placement, method);
  }

  withExpectNullData(): this {
    this.expectsNullData = true;
    return this;
  }
}
