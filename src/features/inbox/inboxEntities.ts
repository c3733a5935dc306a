import { SECOND } from '../../core/dates';
import type { CashbackType } from '../../framework/api/core/CashbackType';
import { PromocodeType } from '../../framework/api/core/PromocodeTypeId';
import { CouponsGiftType } from '../../framework/api/coupons/CouponsGiftType';
import type { BonusReference, CoinsInboxBonus, InboxBonus } from '../../framework/services/bonus/inboxBonuses';
import type { IInboxEntity } from './IInboxEntity';

export abstract class InboxEntity implements IInboxEntity {
  isAppliedByUser = false;

  abstract get id(): number | string;

  equals(other: IInboxEntity | undefined) {
    return other?.constructor === this.constructor && other.id === this.id;
  }
  compareTo(other: IInboxEntity) {
    return compare(this.constructor.name, other.constructor.name) || compare(this.id, other.id);
  }
}
const compare = <T>(a: T, b: T) => Number(a > b) - Number(a < b);

// Cashback: the class tells the kind.

export abstract class CashbackBonusInboxEntity extends InboxEntity {
  constructor(readonly info: CoinsInboxBonus) {
    super();
  }
  get id() {
    return this.info.bonusId;
  }
}
export class CashbackLeprechaunBonusInboxEntity extends CashbackBonusInboxEntity {}
export class CashbackLoseSpinsBonusInboxEntity extends CashbackBonusInboxEntity {}
export class CashbackMaxWinBonusInboxEntity extends CashbackBonusInboxEntity {}
export class CashbackXLWinsBonusInboxEntity extends CashbackBonusInboxEntity {}

export abstract class CashbackPromoInboxEntity extends InboxEntity {
  constructor(readonly info: { readonly cashbackType: CashbackType }) {
    super();
  }
  get id() {
    return this.info.cashbackType;
  }
}
export class CashbackLeprechaunPromoInboxEntity extends CashbackPromoInboxEntity {}
export class CashbackLoseSpinsPromoInboxEntity extends CashbackPromoInboxEntity {}
export class CashbackMaxWinPromoInboxEntity extends CashbackPromoInboxEntity {}
export class CashbackXLWinsPromoInboxEntity extends CashbackPromoInboxEntity {}

// Bonuses and notices

export abstract class BonusTemplateInboxEntityBase extends InboxEntity {
  constructor(readonly bonus: InboxBonus | undefined) {
    super();
  }
  get id() {
    return this.bonus?.bonusId ?? 0;
  }
}
export class BonusTemplateInboxEntity extends BonusTemplateInboxEntityBase {
  get text() {
    return this.bonus?.messageTemplate;
  }
}

export abstract class InboxBonusEntityBase extends InboxEntity {
  constructor(
    readonly inboxBonus: InboxBonus,
    readonly userFirstName: string,
  ) {
    super();
  }
  get id() {
    return this.inboxBonus.bonusId;
  }
}
export class InboxBonusEntity extends InboxBonusEntityBase {}

/** Each kind of bonus has its class on this one, beside the manager that creates it. */
export abstract class BonusDtoInboxEntity<Bonus extends BonusReference> extends InboxEntity {
  constructor(
    readonly bonusDto: Bonus,
    readonly userFirstName: string,
  ) {
    super();
  }
  get id() {
    return this.bonusDto.bonusId;
  }
}

export abstract class InfoRecordInboxEntityBase extends InboxEntity {
  constructor(readonly info: Pick<IInboxEntity, 'id'>) {
    super();
  }
  get id() {
    return this.info.id;
  }
}
export class InfoRecordInboxEntity extends InfoRecordInboxEntityBase {}

// Gifts

export interface IGiftCouponInboxEntity extends IInboxEntity {
  readonly couponsGiftType: CouponsGiftType;
}

export abstract class GiftCouponInboxEntity<Friend> extends InboxEntity implements IGiftCouponInboxEntity {
  abstract readonly couponsGiftType: CouponsGiftType;

  constructor(
    readonly coupon: { readonly token: string | undefined },
    readonly sender: Friend,
  ) {
    super();
  }
  get id() {
    return this.coupon.token ?? '';
  }
}
export class FriendGiftCouponInboxEntity<Friend> extends GiftCouponInboxEntity<Friend> {
  readonly couponsGiftType = CouponsGiftType.Default;
}
export class InfinityGiftCouponInboxEntity<Friend> extends GiftCouponInboxEntity<Friend> {
  readonly couponsGiftType = CouponsGiftType.Infinity;
}

// Promocodes

/** What the rows read of a promocode. */
export interface InboxPromocode {
  readonly promocodeId: number;
  readonly assetId?: number;
  readonly imageUrl: string | undefined;
  readonly timeToFinishInSec: number;
}

export abstract class PromocodeInboxEntityBase extends InboxEntity {
  constructor(
    readonly promocode: InboxPromocode,
    readonly userFirstName: string,
  ) {
    super();
  }
  get id() {
    return this.promocode.promocodeId;
  }
}
export class PromocodeInboxEntity extends PromocodeInboxEntityBase {}

export class ImagePromocodeInboxEntity extends PromocodeInboxEntityBase {
  get assetId() {
    return this.promocode.assetId ?? 0;
  }
  get imageUrl() {
    return this.promocode.imageUrl;
  }
}

export class VaultPromocodeInboxEntity extends ImagePromocodeInboxEntity {
  readonly promoType: PromocodeType = PromocodeType.Vault;
  endTime =
    this.promocode.timeToFinishInSec > 0 ? new Date(Date.now() + this.promocode.timeToFinishInSec * SECOND) : undefined;
}
export class Vault2PromocodeInboxEntity extends VaultPromocodeInboxEntity {
  override readonly promoType = PromocodeType.Vault2;
}
