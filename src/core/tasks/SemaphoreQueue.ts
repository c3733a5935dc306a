import { AsyncSemaphore } from './AsyncSemaphore';
import type { CancellationToken } from './CancellationToken';

/** Runs a limited number of calls at a time, in the order in which they were made. */
export class SemaphoreQueue {
  private readonly semaphore: AsyncSemaphore;

  constructor(count = 1) {
    this.semaphore = new AsyncSemaphore(count);
  }

  /** Never rejects: a cancelled wait or a failed call resolves to the fallback. */
  async performInQueue<T, F = undefined>(
    call: () => Promise<T>,
    token?: CancellationToken,
    fallback?: F,
  ): Promise<T | F> {
    try {
      using _ = await this.semaphore.lockAsync(token);
      return await call();
    } catch {
      return fallback as F;
    }
  }
}
