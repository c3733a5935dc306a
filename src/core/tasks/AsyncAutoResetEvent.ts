import { AsyncWaitQueue } from './AsyncWaitQueue';
import type { CancellationToken } from './CancellationToken';

/** Each `set` releases one waiter: the oldest, or the next to come when nobody is waiting. */
export class AsyncAutoResetEvent {
  private readonly waiters = new AsyncWaitQueue();
  constructor(private isSet = false) {}

  async waitAsync(token?: CancellationToken): Promise<void> {
    token?.throwIfCancellationRequested();
    if (this.isSet) {
      this.isSet = false;
      return;
    }
    const task = this.waiters.enqueue();
    using _ = token?.register(() => this.waiters.tryCancel(task).dispose());
    await task;
  }

  set() {
    if (this.waiters.isEmpty) this.isSet = true;
    else this.waiters.dequeue().dispose();
  }
}
