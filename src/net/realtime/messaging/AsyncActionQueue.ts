import type { RealtimeLogger } from '../tools/LogContext';

/** Runs actions strictly one after the other, in the order added. */
export class AsyncActionQueue {
  private sequenceNumber = 0;
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly log: RealtimeLogger) {}

  /** A failure is that of this action's task only. */
  addAsyncAction<T>(action: () => T | Promise<T>): Promise<T> {
    const previous = this.sequenceNumber++;
    const task = this.last.then(action, (error: unknown) => {
      this.log.warn(`Action ${previous} failed`, error);
      return action();
    });
    this.last = task;
    return task;
  }
}
