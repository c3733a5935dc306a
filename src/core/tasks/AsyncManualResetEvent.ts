import { AwaitableIdGenerator } from './AwaitableIdGenerator';
import type { CancellationToken } from './CancellationToken';
import { TaskCompletionSource } from './TaskCompletionSource';
import { withCancellation } from './tasks';

/** A gate: everybody passes from `set` until `reset`. */
export class AsyncManualResetEvent {
  readonly id = AwaitableIdGenerator.nextId();
  private source = new TaskCompletionSource();

  constructor(isSet = false) {
    if (isSet) this.set();
  }

  get isSet(): boolean {
    return this.source.isCompleted;
  }

  set() {
    this.source.trySetResult();
  }

  reset() {
    if (this.isSet) this.source = new TaskCompletionSource();
  }

  waitAsync(): Promise<void> {
    return this.source.task;
  }

  async wait(token?: CancellationToken): Promise<void> {
    if (!this.isSet) await withCancellation(this.waitAsync(), token);
  }
}
