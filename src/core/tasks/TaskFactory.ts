import type { CancellationToken } from './CancellationToken';
import { type Executor, run, timerExecutor } from './tasks';

/** There is one thread: scheduled work begins on a later timer turn. */
// Unprovided: the default scheduler serves the client.
export class TaskScheduler {
  static readonly DEFAULT = new TaskScheduler();
  constructor(readonly executor: Executor = timerExecutor()) {}
}

export class TaskFactory {
  constructor(private readonly scheduler = TaskScheduler.DEFAULT) {}

  startNew<T>(action: () => T | Promise<T>, token?: CancellationToken): Promise<T> {
    return run(action, token, this.scheduler.executor);
  }
}
