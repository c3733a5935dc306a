import { Signal } from '#core/signals/Signal';
import { type IMatchingApiObserver, UNAUTHORIZED } from '#net/realtime/messaging/IMatchingApiObserver';

export class UnauthorizedMatchingObserver implements IMatchingApiObserver {
  /** The realtime service has refused the session; raised for each refusal. */
  readonly onUnauthorized = new Signal();

  error(status: string, _error?: unknown, _details?: string) {
    if (status === UNAUTHORIZED) this.onUnauthorized.emit();
  }
}
