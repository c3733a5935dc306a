import { TaskScheduler } from '#core/tasks/TaskFactory';
import { SynchronizationContext } from './SynchronizationContext';

/** The game's thread, which is the only one that the host has. */
export class ThreadEnvironment {
  readonly managedThreadId = 0;
  readonly taskScheduler = TaskScheduler.DEFAULT;

  get synchronizationContext() {
    return SynchronizationContext.current;
  }

  assignThread() {}

  marshal<S = void>(action: (state: S) => void, state?: S) {
    action(state as S);
  }

  marshalAsync<S = void>(action: (state: S) => void, state?: S) {
    this.synchronizationContext.postAsync(action, state as S);
  }
}
