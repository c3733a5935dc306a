import { AsyncSemaphore } from './AsyncSemaphore';
import { type CancellationToken, CancellationTokenSource, OperationCanceledException } from './CancellationToken';
import type { Handle } from './Handle';

/**
 * A lock for button handlers, with which a second press does nothing while the first is being served. Its owner
 * disposes it.
 */
export class LockWithCancellation extends AsyncSemaphore {
  private readonly source = new CancellationTokenSource();

  /** A token for the work under the lock. It is cancelled when the lock is disposed. */
  get token(): CancellationToken {
    return this.source.token;
  }

  /** Takes the lock, or throws a cancellation when it is already held. */
  firstOnly(): Handle {
    const taken = this.tryTake();
    if (!taken) throw new OperationCanceledException();
    return taken;
  }

  /** Cancels the waiting callers and refuses all later ones. */
  dispose() {
    this.source.cancel();
    for (const waiter of this.waiting.splice(0)) waiter.trySetCancelled();
  }

  protected override tryTake() {
    this.token.throwIfCancellationRequested();
    return super.tryTake();
  }
}
