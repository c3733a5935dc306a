import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IJackpotPopupProcessor } from '../../../framework/components/jackpots/popupQueue';

export interface IJackpotWinController {
  showJackpotAsync(token: CancellationToken): Promise<void>;
}
export const IJackpotWinController = service<IJackpotWinController>('IJackpotWinController');

/** Shows all jackpots that wait in the queue. */
export class JackpotWinController implements IJackpotWinController {
  private readonly popups = inject(IJackpotPopupProcessor);

  showJackpotAsync(token: CancellationToken) {
    return this.popups.processAllJackpotPopupsAsync(token);
  }
}
