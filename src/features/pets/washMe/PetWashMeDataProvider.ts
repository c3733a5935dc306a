import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { CashbackType } from '#framework/enums/CashbackType';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { ICashbackApi } from '../../common/cashback/CashbackApi';
import { CashbackStatusDto } from '../../common/cashback/cashbackModels';

/** What the server knows of the bath that the player has bought for the pet. */
export class PetWashMeDataProvider {
  private readonly cashbackApi = inject(ICashbackApi);
  private readonly bonuses = inject(IBonusService);
  private readonly collecting = new LockWithCancellation();

  async isWashMeActiveAsync(token?: CancellationToken): Promise<boolean> {
    return !!(await this.getWashMeStatusAsync(token))?.isActive;
  }
  /** Resolves to nothing for a player who has never bought it. */
  async getWashMeStatusAsync(token?: CancellationToken): Promise<CashbackStatusDto | undefined> {
    const statuses = await this.cashbackApi.getCashbackStatusAsync(token);
    const status = statuses.find(({ type }) => type === CashbackType.PetWashMe);
    if (!status) return undefined;
    const { type, isActive, balance, expireIn } = status;
    return new CashbackStatusDto(type, isActive, balance, new Date(Date.now() + expireIn));
  }
  /** Pays the vault out. Only the first of several callers gets the coins. */
  async collectWashMeBonusAsync(): Promise<{ readonly coinsAmount: number }> {
    using _ = await this.collecting.lockAsync();
    this.bonuses.resetBonusCache();
    let coinsAmount = 0;
    for (const { bonusId } of await this.bonuses.getInboxCashbackBonusAsync(CashbackType.PetWashMe))
      coinsAmount += await this.bonuses.collectBonusWithAmountAsync(bonusId);
    return { coinsAmount };
  }
}
export { PetWashMeDataProvider as IPetWashMeDataProvider };
