import { service } from '../di/service';

export interface IRetryPolicy {
  /** Beyond the first try. */
  readonly maxRetriesCount: number;
  /** The wait after the failure of this attempt, counted from 0. */
  getNextRetryDelayMs(attempt: number): number;
}
export const IRetryPolicy = service<IRetryPolicy>('IRetryPolicy');
