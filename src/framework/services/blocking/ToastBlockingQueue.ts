import { inject } from '#core/di/inject';
import { IGameThreadDispatcher } from '#core/tasks/IGameThreadDispatcher';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import type { BlockingActionCommandType } from '../../enums/BlockingActionCommandType';
import { BlockingActionOrderingType } from '../../enums/BlockingActionOrderingType';
import { BlockingActionSource } from '../../enums/BlockingActionSource';
import { BlockingActionCommandBuilder } from './BlockingActionCommandBuilder';
import { BlockingActionQueue } from './BlockingActionQueue';
import { BlockingActionsCommandInjector } from './commandManagers';

/** Shows toasts and tooltips one at a time, without waiting for popups. */
export class ToastBlockingQueue {
  private readonly queue = new BlockingActionQueue(
    inject(BlockingActionsCommandInjector),
    inject(IGameThreadDispatcher),
  );
  private readonly unfinished = new Set<Promise<void>>();

  /** Ends as the action ends; cancelled when the queue is disposed before its turn. */
  async addAsync(action: () => unknown, type: BlockingActionCommandType, ordering = BlockingActionOrderingType.None) {
    const toast = new TaskCompletionSource();
    const showAsync = async () => {
      try {
        await action();
        toast.trySetResult();
      } catch (error) {
        toast.trySetError(error);
      }
    };
    this.queue.addAction(
      new BlockingActionCommandBuilder(showAsync, type, BlockingActionSource.AsyncToaster)
        .asNotUnique()
        .withAssetsOrderingType(ordering)
        .onResult(() => toast.trySetCancelled())
        .build(),
    );
    this.unfinished.add(toast.task);
    await toast.task.finally(() => this.unfinished.delete(toast.task));
  }

  /** Ends when no toast shows or waits any more. */
  async waitAsync() {
    while (this.unfinished.size) await Promise.allSettled(this.unfinished);
  }

  dispose() {
    this.queue.dispose();
  }
}
export { ToastBlockingQueue as IToastBlockingQueue };
