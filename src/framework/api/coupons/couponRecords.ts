import { enumTools } from '#core/records/enumTools';
import { enumOf, json, list, string } from '#core/records/fields';
import { CouponsGiftType, CouponsGiftTypeTools } from './CouponsGiftType';

export enum CouponType {
  CONVERTER_DEFAULT_ZERO = 0,
  Coins = 1,
}
export const CouponTypeTools = enumTools('CouponType', CouponType);

/** 0 is no member: it stands for a group that the server has not named. */
export enum CouponsGroupType {
  UserToUserCoupons = 1,
}
export const CouponsGroupTypeTools = enumTools('CouponsGroupType', CouponsGroupType);

export enum SenderSnType {
  CONVERTER_DEFAULT_ZERO = 0,
  ViaSocialNetwork = 1,
  ViaInternalSocialService = 2,
}
export const SenderSnTypeTools = enumTools('SenderSnType', SenderSnType);

export class CouponGift {
  isGiftBackAllowed = false;
  multiplier = 0;
  quantity = 0;
  giftTypeId = enumOf(CouponsGiftTypeTools, CouponsGiftType.CONVERTER_DEFAULT_ZERO);
  giftRewardType = enumOf(CouponTypeTools, CouponType.CONVERTER_DEFAULT_ZERO);
  groupId = enumOf(CouponsGroupTypeTools, 0 as CouponsGroupType);
  senderSnType = enumOf(SenderSnTypeTools, SenderSnType.CONVERTER_DEFAULT_ZERO);
  senderId = 0;
  senderSnId = string();
  token = string();
  senderFirstName = string();
  senderLastName = string();

  /** The sender's id in the network that the gift came through. */
  get senderRealId(): string {
    if (this.senderSnType === SenderSnType.ViaSocialNetwork) return this.senderSnId ?? '';
    return this.senderSnType === SenderSnType.ViaInternalSocialService ? String(this.senderId) : '';
  }
}

export class CouponGroup {
  groupId = enumOf(CouponsGroupTypeTools, 0 as CouponsGroupType);
  multipliers = list(json.any);
  totalValue = 0;
}

export enum InboxItemCollectionResultType {
  Success = 0,
  Failure = 1,
}
export const InboxItemCollectionResultTypeTools = enumTools(
  'InboxItemCollectionResultType',
  InboxItemCollectionResultType,
);

export class InboxItemCollectionResult {
  couponType = enumOf(CouponTypeTools, CouponType.CONVERTER_DEFAULT_ZERO);

  constructor(
    public resultType = enumOf(InboxItemCollectionResultTypeTools, InboxItemCollectionResultType.Success),
    public amount = 0,
  ) {}
}
