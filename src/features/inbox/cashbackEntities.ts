import { FormatUtil } from '#core/FormatUtil';
import type { CashbackType } from '#framework/enums/CashbackType';
import type { CoinsInboxBonus } from '#framework/services/bonus/inboxBonuses';
import { BonusInboxEntityBase } from './bonusEntities';
import type { IInboxEntity } from './IInboxEntity';
import { OfferInboxEntity } from './InboxEntity';

export interface ICashbackBonusInboxEntity extends IInboxEntity {
  readonly info: CoinsInboxBonus;
}

/** Coins that a cashback has gathered. The class tells its kind. */
export abstract class CashbackBonusInboxEntity extends BonusInboxEntityBase implements ICashbackBonusInboxEntity {
  constructor(readonly info: CoinsInboxBonus) {
    super();
  }

  get title() {
    return 'Your cashback is here!';
  }

  override get text() {
    const { coinsAmout } = this.info;
    return (
      super.text ?? FormatUtil.formatSingle(coinsAmout === 1 ? 'Collect {0} coin' : 'Collect {0:N0} coins', coinsAmout)
    );
  }

  protected get record() {
    return this.info;
  }
}
export class CashbackLeprechaunBonusInboxEntity extends CashbackBonusInboxEntity {}
export class CashbackLoseSpinsBonusInboxEntity extends CashbackBonusInboxEntity {}
export class CashbackMaxWinBonusInboxEntity extends CashbackBonusInboxEntity {}
export class CashbackXLWinsBonusInboxEntity extends CashbackBonusInboxEntity {}

export interface ICashbackPromoInboxEntity extends IInboxEntity {
  readonly info: { readonly cashbackType: CashbackType };
}

/** A cashback that is running. The class tells its kind. */
export abstract class CashbackPromoInboxEntity extends OfferInboxEntity implements ICashbackPromoInboxEntity {
  constructor(readonly info: ICashbackPromoInboxEntity['info']) {
    super();
  }

  get id() {
    return this.info.cashbackType;
  }

  get title() {
    return 'Cashback is on!';
  }

  get text() {
    return 'Spin now and get coins back';
  }
}
export class CashbackLeprechaunPromoInboxEntity extends CashbackPromoInboxEntity {}
export class CashbackLoseSpinsPromoInboxEntity extends CashbackPromoInboxEntity {}
export class CashbackMaxWinPromoInboxEntity extends CashbackPromoInboxEntity {}
export class CashbackXLWinsPromoInboxEntity extends CashbackPromoInboxEntity {}
