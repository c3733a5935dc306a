import { service } from '#core/di/service';
import type { Type, ValueOf } from '#core/records/fields';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { MediaTypes } from '#net/http/HttpRequest';
import type { RequestOptions } from '#net/http/rpc/RequestOptions';
import type { RpcAddress } from '#net/http/rpc/RpcAddress';

export type RequestValues<T extends Type> = [
  resultType: T,
  address: RpcAddress,
  createParameters: () => object,
  /** Writes the request's body. Without a serializer the parameters are sent as fields. */
  serializer?: (parameters: object) => string,
  mediaType?: MediaTypes,
  options?: RequestOptions,
  token?: CancellationToken,
];

/** Sends requests to the game's servers. This conveyor also takes requests that are made before the sign-in. */
export interface IRequestConveyorWithAnalytics {
  /**
   * Rejects with `NoResponseException`, `InvalidResponseException`, `ServerErrorException` or
   * `ServerIncidentException`.
   */
  makeRequestAsync<T extends Type>(...request: RequestValues<T>): Promise<ValueOf<T>>;
  /** Rejects only with an `ApiResponseException` or a cancellation. */
  makeRequestWithWrapExceptionAsync<T extends Type>(...request: RequestValues<T>): Promise<ValueOf<T>>;
}
export const IRequestConveyorWithAnalytics = service<IRequestConveyorWithAnalytics>('IRequestConveyorWithAnalytics');

/** The conveyor for calls that need a valid session. */
export interface IRequestConveyor extends IRequestConveyorWithAnalytics {
  /** Is emitted when a server refuses the current session. The code is one of `ApiResponseConstants`. */
  readonly sessionRefused: Signal<[errorCode: number]>;
}
export const IRequestConveyor = service<IRequestConveyor>('IRequestConveyor');
