import type { IRetryPolicy } from './IRetryPolicy';

export class ExponentialRetryPolicy implements IRetryPolicy {
  constructor(
    public maxRetriesCount = 3,
    private readonly delayBaselineMs = 1000,
  ) {}

  getNextRetryDelayMs(attempt: number): number {
    return this.delayBaselineMs * 2 ** attempt;
  }
}
