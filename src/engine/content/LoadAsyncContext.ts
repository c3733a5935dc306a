import type { ClassOf } from '#core/di/service';
import type { IContentManager } from './IContentManager';

/** Collects the loads of a tree of nodes, so that they run side by side and can be awaited as one. */
export class LoadAsyncContext {
  private readonly tasks: Promise<unknown>[] = [];

  /** An empty name and missing content leave the target as it is. */
  load<T>(
    manager: IContentManager,
    type: ClassOf<T>,
    name: string | undefined,
    assign: (resource: T) => void,
    onMissing?: () => void,
  ) {
    if (!name) return;
    this.add(
      manager
        .loadByNameAsync(type, name)
        .then((resource) => (resource === undefined ? onMissing?.() : assign(resource))),
    );
  }

  add(task: Promise<unknown>) {
    task.catch(() => {}); // `waitAsync` reports it, but may only get to it later
    this.tasks.push(task);
  }

  /** Ends when all loads have ended, also those added meanwhile, and fails with the first failure. */
  async waitAsync(): Promise<void> {
    let failure: PromiseRejectedResult | undefined;
    while (this.tasks.length) {
      const ends = await Promise.allSettled(this.tasks.splice(0));
      failure ??= ends.find((end) => end.status === 'rejected');
    }
    if (failure) throw failure.reason;
  }
}
