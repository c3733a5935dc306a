import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IPalaceStarsBalanceDataService } from './PalaceStarsBalanceDataService';

export class PalaceGoldiesCapChecker {
  private readonly stars = inject(IPalaceStarsBalanceDataService);

  /** The player can hold no more stars. */
  async isCapReached(token?: CancellationToken): Promise<boolean> {
    const { balance, cap } = await this.stars.getStarsBalanceAsync(token);
    return cap > 0 && balance >= cap;
  }
}
export { PalaceGoldiesCapChecker as IPalaceGoldiesCapChecker };
