import { AsyncSemaphore } from './AsyncSemaphore';
import { type CancellationToken, CancellationTokenSource, OperationCanceledException } from './CancellationToken';
import type { Handle } from './Handle';

/** For buttons: a second press does nothing while the first is served. Its owner disposes it. */
export class LockWithCancellation extends AsyncSemaphore {
  private readonly source = new CancellationTokenSource();

  /** For the work under the lock: ends with the lock. */
  get token(): CancellationToken {
    return this.source.token;
  }
  /** Takes the lock, or cancels the caller when it is held. */
  firstOnly(): Handle {
    const taken = this.tryTake();
    if (!taken) throw new OperationCanceledException();
    return taken;
  }
  /** Nobody gets in any more, those in line included. */
  dispose() {
    this.source.cancel();
    for (const waiter of this.waiting.splice(0)) waiter.trySetCancelled();
  }
  protected override tryTake() {
    this.token.throwIfCancellationRequested();
    return super.tryTake();
  }
}
