import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** The steps of a series of re-spins. */
export interface IReSpinsController {
  preProcessAsync(token: CancellationToken): Promise<void>;
  beginAsync(token: CancellationToken): Promise<void>;
  /** Follows each re-spin, also the last. */
  processAsync(token: CancellationToken): Promise<void>;
  /** Follows a re-spin that has raised the count. */
  retriggerAsync(token: CancellationToken): Promise<void>;
  endAsync(token: CancellationToken): Promise<void>;
  /** Takes the place of the first two steps when the machine opens in the middle of a series. */
  recoveryAsync(token: CancellationToken): Promise<void>;
}
export const IReSpinsController = service<IReSpinsController>('IReSpinsController');
