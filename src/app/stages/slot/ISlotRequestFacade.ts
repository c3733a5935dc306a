import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ServerCall } from '../../requests/IRequestFacade';

/** Carries the requests of an open machine. */
export interface ISlotRequestFacade {
  /** The server has refused a call with an error code; the call fails with the same error. */
  readonly apiException: Signal<[error: unknown]>;
  /** The player has given up on a call that kept failing; the call ends as cancelled. */
  readonly retryingCanceled: Signal;
  /**
   * Repeats a call that brings no answer, or that an overloaded server refuses. From the second failure on, a popup
   * offers to try at once or to give up.
   */
  callAndRepeatWhileFails<T>(call: ServerCall<T>, token?: CancellationToken): Promise<T>;
}
export const ISlotRequestFacade = service<ISlotRequestFacade>('ISlotRequestFacade');
