import { inject } from '#core/di/inject';
import { IBonusService } from '#framework/services/bonus/BonusService';

/** Collects the personal jackpots that the player has won and never got. */
export class BonusRestorer {
  private readonly bonusService = inject(IBonusService);

  async restoreBonusesAsync() {
    for (const { id } of await this.bonusService.getPersonalJackpotBonusAsync()) {
      await this.bonusService.collectBonusWithSkuAsync(id);
    }
  }
}
export { BonusRestorer as IBonusRestorer };
