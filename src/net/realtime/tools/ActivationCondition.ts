import type { CancellationToken } from '#core/tasks/CancellationToken';
import { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { withCancellation } from '#core/tasks/tasks';

export class ActivationCondition {
  private readonly waits = new Set<TaskCompletionSource<boolean>>();

  constructor(private active: boolean) {}

  get isActive(): boolean {
    return this.active;
  }

  activate() {
    this.active = true;
    for (const wait of this.waits) wait.trySetResult(true);
  }

  deactivate() {
    this.active = false;
  }

  /** Whether the condition was active before the time was over; a negative time is never over. */
  async activation(timeout: number, token?: CancellationToken): Promise<boolean> {
    token?.throwIfCancellationRequested();
    if (this.active) return true;
    const wait = new TaskCompletionSource<boolean>();
    const timer = timeout < 0 ? undefined : setTimeout(() => wait.trySetResult(false), timeout);
    this.waits.add(wait);
    try {
      return await withCancellation(wait.task, token);
    } finally {
      this.waits.delete(wait);
      clearTimeout(timer);
    }
  }
}
