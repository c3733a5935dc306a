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
  /** Writes the body; without one the parameters travel as fields. */
  serializer?: (parameters: object) => string,
  mediaType?: MediaTypes,
  options?: RequestOptions,
  token?: CancellationToken,
];

/** The one way of all requests to the game's servers. This one also takes those made before the sign-in. */
export interface IRequestConveyorWithAnalytics {
  /** Fails with `NoResponseException`, `InvalidResponseException`, `ServerErrorException`, `ServerIncidentException`. */
  makeRequestAsync<T extends Type>(...request: RequestValues<T>): Promise<ValueOf<T>>;
  /** Fails only with an `ApiResponseException`, or because it was cancelled. */
  makeRequestWithWrapExceptionAsync<T extends Type>(...request: RequestValues<T>): Promise<ValueOf<T>>;
}
export const IRequestConveyorWithAnalytics = service<IRequestConveyorWithAnalytics>('IRequestConveyorWithAnalytics');

/** For calls that need a valid session. */
export interface IRequestConveyor extends IRequestConveyorWithAnalytics {
  /** A server has refused the current session, with one of `ApiResponseConstants`. */
  readonly sessionRefused: Signal<[errorCode: number]>;
}
export const IRequestConveyor = service<IRequestConveyor>('IRequestConveyor');
