import { InvalidOperationException } from '../errors';
import { TaskCompletionSource } from './TaskCompletionSource';

/** A waiter in a doubly linked list. */
export class TaskNode {
  prev: TaskNode | undefined;
  next: TaskNode | undefined;
  isCompleted = false;
  private readonly source = new TaskCompletionSource<boolean>();

  get task(): Promise<boolean> {
    return this.source.task;
  }

  /** Marks the node as completed. Its waiters resume only when `complete` is called. */
  executeWorkItem() {
    if (this.isCompleted) {
      throw new InvalidOperationException('[TaskNode:executeWorkItem] Should have been able to complete task');
    }
    this.isCompleted = true;
  }

  complete() {
    this.isCompleted = true;
    this.source.trySetResult(true);
  }

  markAborted() {}
}
