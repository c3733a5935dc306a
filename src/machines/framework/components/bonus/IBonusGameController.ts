import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** Plays the bonus games that the current answer has won. */
export interface IBonusGameController {
  processBonusAsync(token: CancellationToken): Promise<void>;
}
export const IBonusGameController = service<IBonusGameController>('IBonusGameController');
