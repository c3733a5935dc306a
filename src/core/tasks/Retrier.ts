import { type CancellationToken, isCanceled } from './CancellationToken';
import type { IRetryPolicy } from './IRetryPolicy';
import { delay } from './tasks';

/** Repeats an operation while its failure is of a kind that may pass and the policy allows it. */
export class Retrier {
  constructor(
    private readonly policy: IRetryPolicy,
    private readonly mayPass: (error: unknown) => boolean,
  ) {}

  async executeAsync<T>(operation: () => Promise<T>, token?: CancellationToken): Promise<T> {
    for (let attempt = 0; ; attempt++) {
      token?.throwIfCancellationRequested();
      try {
        return await operation();
      } catch (error) {
        if (isCanceled(error) || attempt >= this.policy.maxRetriesCount || !this.mayPass(error)) throw error;
      }
      await delay(this.policy.getNextRetryDelayMs(attempt), token);
    }
  }
}
