import { AbstractActionPass } from './AbstractPass';
import { Batches } from './Batches';

export type ActionPassAwaiter = Promise<void>;

let lastId = 0;

/** Calls each callback once, in its next run. */
export class ActionCollectionPass extends AbstractActionPass {
  readonly id = ++lastId;
  private readonly callbacks = new Batches<() => void>();

  add(callback: (() => void) | undefined) {
    if (callback) this.callbacks.pending.add(callback);
  }

  /** Removes a waiting callback. One in the batch that is already running is still called. */
  remove(callback: (() => void) | undefined) {
    if (callback) this.callbacks.pending.remove(callback);
  }

  /** Returns an awaiter that completes with the next run. */
  getAwaiter(): ActionPassAwaiter {
    return new Promise((resolve) => this.add(resolve));
  }

  run() {
    const { collection, count } = this.callbacks.swap();
    let next = 0;
    try {
      while (next < count) collection[next++]!();
    } finally {
      this.callbacks.finish(next);
    }
  }
}
