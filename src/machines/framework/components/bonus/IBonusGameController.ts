import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** Plays the bonus games that the current answer has won. */
export interface IBonusGameController {
  processBonusAsync(token: CancellationToken): Promise<void>;
}
// Unprovided: only machines with an external bonus game register one.
export const IBonusGameController = service<IBonusGameController>('IBonusGameController');
