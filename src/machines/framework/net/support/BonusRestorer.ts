import { inject } from '#core/di/inject';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { IBalanceController } from '#framework/services/session/IBalanceController';

/** Collects the personal jackpots that the player has won and never got. */
export class BonusRestorer {
  private readonly bonusService = inject(IBonusService);
  private readonly balanceController = inject(IBalanceController);

  async restoreBonusesAsync() {
    const bonuses = await this.bonusService.getPersonalJackpotBonusAsync();
    for (const { id } of bonuses) await this.bonusService.collectBonusWithSkuAsync(id);
    if (bonuses.length) await this.balanceController.synchronizeUserBalanceAsync();
  }
}
