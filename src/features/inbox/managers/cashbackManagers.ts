import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import { CashbackType } from '#framework/enums/CashbackType';
import type { CoinsInboxBonus } from '#framework/services/bonus/inboxBonuses';
import { ICashbackDataProvider, ICashbackFeatureChecker } from '../../common/cashback/cashbackServices';
import {
  type CashbackBonusInboxEntity,
  CashbackLeprechaunBonusInboxEntity,
  CashbackLeprechaunPromoInboxEntity,
  CashbackLoseSpinsBonusInboxEntity,
  CashbackLoseSpinsPromoInboxEntity,
  CashbackMaxWinBonusInboxEntity,
  CashbackMaxWinPromoInboxEntity,
  type CashbackPromoInboxEntity,
  CashbackXLWinsBonusInboxEntity,
  CashbackXLWinsPromoInboxEntity,
} from '../cashbackEntities';
import { BonusInboxManagerBase, InboxItemsManagerBase } from './InboxItemsManagerBase';

export abstract class BaseCashbackBonusInboxManager extends BonusInboxManagerBase<CashbackBonusInboxEntity> {}

export abstract class CashbackTypeBonusInboxManager extends BaseCashbackBonusInboxManager {
  private readonly cashbackFeatureChecker = inject.optional(ICashbackFeatureChecker);

  constructor(
    readonly cashbackType: CashbackType,
    private readonly entityType: Class<CashbackBonusInboxEntity, [CoinsInboxBonus]>,
  ) {
    super();
  }

  createInboxEntity(data: CoinsInboxBonus) {
    return this.scope.create(this.entityType, data);
  }

  protected async updateInternalAsync() {
    if (this.cashbackFeatureChecker?.isSpecificCashbackFeatureDisabled(this.cashbackType)) return [];
    return (await this.bonusService.getInboxCashbackBonusAsync(this.cashbackType)).map((data) =>
      this.createInboxEntity(data),
    );
  }
}

export abstract class CashbackTypePromoInboxManager extends InboxItemsManagerBase<CashbackPromoInboxEntity> {
  private readonly cashbackFeatureChecker = inject.optional(ICashbackFeatureChecker);
  private readonly cashbackDataProvider = inject.optional(ICashbackDataProvider);

  constructor(
    readonly cashbackType: CashbackType,
    private readonly entityType: Class<CashbackPromoInboxEntity, [CashbackPromoInboxEntity['info']]>,
  ) {
    super();
  }

  createInboxEntity(data: CashbackPromoInboxEntity['info']) {
    return new this.entityType(data);
  }

  protected async updateInternalAsync() {
    const { cashbackType } = this;
    const isRunning =
      this.cashbackDataProvider?.getStatus(cashbackType)?.isActive &&
      !this.cashbackFeatureChecker?.isSpecificCashbackFeatureDisabled(cashbackType);
    return isRunning ? [this.createInboxEntity({ cashbackType })] : [];
  }
}

const bonuses = (
  ...values: ConstructorParameters<typeof CashbackTypeBonusInboxManager>
): new () => CashbackTypeBonusInboxManager =>
  class extends CashbackTypeBonusInboxManager {
    constructor() {
      super(...values);
    }
  };
const promos = (
  ...values: ConstructorParameters<typeof CashbackTypePromoInboxManager>
): new () => CashbackTypePromoInboxManager =>
  class extends CashbackTypePromoInboxManager {
    constructor() {
      super(...values);
    }
  };
const { Leprechaun, LoseSpins, MaxWin, XLWins } = CashbackType;

export class CashbackLeprechaunBonusInboxManager extends bonuses(Leprechaun, CashbackLeprechaunBonusInboxEntity) {}
export class CashbackLoseSpinsBonusInboxManager extends bonuses(LoseSpins, CashbackLoseSpinsBonusInboxEntity) {}
export class CashbackMaxWinBonusInboxManager extends bonuses(MaxWin, CashbackMaxWinBonusInboxEntity) {}
export class CashbackXLWinsBonusInboxManager extends bonuses(XLWins, CashbackXLWinsBonusInboxEntity) {}
export class CashbackLeprechaunPromoInboxManager extends promos(Leprechaun, CashbackLeprechaunPromoInboxEntity) {}
export class CashbackLoseSpinsPromoInboxManager extends promos(LoseSpins, CashbackLoseSpinsPromoInboxEntity) {}
export class CashbackMaxWinPromoInboxManager extends promos(MaxWin, CashbackMaxWinPromoInboxEntity) {}
export class CashbackXLWinsPromoInboxManager extends promos(XLWins, CashbackXLWinsPromoInboxEntity) {}
