import { SECOND } from '#core/dates';
import type { Promocode } from '#framework/api/payments/promocodes';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { PromocodeTypeId } from '#framework/enums/PromocodeTypeId';
import { addressed, OfferInboxEntity } from './InboxEntity';

/** One that has art of its own names it by an asset id. */
export type InboxPromocode = Promocode & { readonly assetId?: number };

export abstract class PromocodeInboxEntityBase extends OfferInboxEntity {
  constructor(
    readonly promocode: InboxPromocode,
    readonly userFirstName: string,
  ) {
    super();
  }

  get id() {
    return this.promocode.promocodeId;
  }

  get title() {
    return addressed(this.userFirstName, 'a special offer!');
  }

  get text() {
    return this.promocode.name;
  }
}
export class PromocodeInboxEntity extends PromocodeInboxEntityBase {}

export class ImagePromocodeInboxEntity extends PromocodeInboxEntityBase {
  get assetId() {
    return this.promocode.assetId ?? 0;
  }

  override get imageUrl() {
    return this.promocode.imageUrl;
  }
}

export class VaultPromocodeInboxEntity extends ImagePromocodeInboxEntity {
  readonly promoType: PromocodeTypeId = PromocodeTypeId.Vault;
  endTime =
    this.promocode.timeToFinishInSec > 0 ? new Date(Date.now() + this.promocode.timeToFinishInSec * SECOND) : undefined;
}
export class Vault2PromocodeInboxEntity extends VaultPromocodeInboxEntity {
  override readonly promoType = PromocodeTypeId.Vault2;
}

/** The rows of the codes for the vaults tell when they end. */
export function promocodeEntityOf(promocode: InboxPromocode, userFirstName: string): PromocodeInboxEntityBase {
  switch (promocode.skuPairs?.[0]?.paymentPageTypeId) {
    case PaymentPageType.VarnicaVault:
      return new VaultPromocodeInboxEntity(promocode, userFirstName);
    case PaymentPageType.Vault2:
      return new Vault2PromocodeInboxEntity(promocode, userFirstName);
    default:
      return promocode.imageUrl
        ? new ImagePromocodeInboxEntity(promocode, userFirstName)
        : new PromocodeInboxEntity(promocode, userFirstName);
  }
}
