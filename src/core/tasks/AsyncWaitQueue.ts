import { Handle } from './Handle';
import { TaskCompletionSource } from './TaskCompletionSource';

/** A queue of waiters. Those that are dequeued resume when the returned handle is disposed. */
export class AsyncWaitQueue<T = void> {
  private readonly waiters: TaskCompletionSource<T>[] = [];

  get count(): number {
    return this.waiters.length;
  }

  get isEmpty(): boolean {
    return this.count === 0;
  }

  enqueue(): Promise<T> {
    const waiter = new TaskCompletionSource<T>();
    this.waiters.push(waiter);
    return waiter.task;
  }

  dequeue(value: T): Handle {
    return completer(this.waiters.splice(0, 1), value);
  }

  dequeueAll(value: T): Handle {
    return completer(this.waiters.splice(0), value);
  }

  tryCancel(task: Promise<T>): Handle {
    const index = this.waiters.findIndex((waiter) => waiter.task === task);
    return canceller(index < 0 ? [] : this.waiters.splice(index, 1));
  }

  cancelAll(): Handle {
    return canceller(this.waiters.splice(0));
  }
}

const completer = <T>(taken: TaskCompletionSource<T>[], value: T) =>
  new Handle(() => taken.forEach((waiter) => waiter.trySetResult(value)));
const canceller = <T>(taken: TaskCompletionSource<T>[]) =>
  new Handle(() => taken.forEach((waiter) => waiter.trySetCancelled()));
