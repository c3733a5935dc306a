import { inject } from '#core/di/inject';
import { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync } from '#core/tasks/tasks';
import { CashbackType } from '#framework/enums/CashbackType';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { ICashbackApi } from '../../common/cashback/CashbackApi';
import { CashbackStatusDto } from '../../common/cashback/cashbackModels';
import { coinBonusRules } from '../../common/turns/coinBonusRules';
import { type ShowTurn, UnseenTurn } from '../../common/turns/UnseenTurn';

/** What the server knows of the bath that the player has bought for the pet. */
export class PetWashMeDataProvider {
  private readonly cashbackApi = inject(ICashbackApi);
  private readonly bonuses = inject(IBonusService);
  private readonly payments = new UnseenTurn('PetWashMe', coinBonusRules('From your pet'));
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

  /** Pays the vault out, and shows its coins. Only the first of several callers gets them. */
  async collectWashMeBonusAsync(show: ShowTurn<number>, token = CancellationToken.NONE): Promise<void> {
    using _ = await this.collecting.lockAsync();
    this.bonuses.resetBonusCache();
    const read = () => this.bonuses.getInboxCashbackBonusAsync(CashbackType.PetWashMe);
    for (const { bonusId } of await this.payments.readAsync(read)) {
      await guardAsync(this, 'Could not collect what the pet has saved', () =>
        this.payments.runAsync([bonusId], show, token),
      );
    }
  }
}
export { PetWashMeDataProvider as IPetWashMeDataProvider };
