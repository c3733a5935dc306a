import { service } from '../di/service';

export interface IRetryPolicy {
  /** The number of attempts after the first. */
  readonly maxRetriesCount: number;
  /** Returns the delay after the failure of this attempt. Attempts count from 0. */
  getNextRetryDelayMs(attempt: number): number;
}
export const IRetryPolicy = service<IRetryPolicy>('IRetryPolicy');
