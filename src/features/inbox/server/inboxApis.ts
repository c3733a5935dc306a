import { list } from '#core/records/fields';
import {
  CouponGift,
  type CouponType,
  CouponTypeTools,
  InboxItemCollectionResult,
} from '#framework/api/coupons/couponRecords';
import { GiftFriend } from '#framework/api/coupons/GiftFriend';
import { PromocodeDto } from '#framework/api/payments/promocodes';
import { get, nothing, post, restApi } from '#framework/api/pipeline/restApi';
import { CouponMultiplier } from '../CouponMultiplier';

export class TimeToNextGiftsSending {
  ms = 0;
}

export class GiftsApi extends restApi('Gifts', {
  getFriendsAsync: get('friends', list.of(GiftFriend)),
  getTimeToNextGiftsSendingAsync: get('time-to-next-gifts-sending', TimeToNextGiftsSending),
  sendGiftAsync: post('send-gift', nothing, (type: CouponType, recipients: readonly string[]) => ({
    type: CouponTypeTools.toText(type),
    recipients,
  })),
}) {}

export class CouponsApi extends restApi('Coupons', {
  getCouponsAsync: get('list', list.of(CouponGift)),
  getMultipliersAsync: get('multipliers', list.of(CouponMultiplier)),
  /** The token is that of a friend's gift, or the code of a coupon. */
  collectAsync: post('collect', InboxItemCollectionResult, (token: string, requestGUID: string) => ({
    token,
    requestGUID,
  })),
}) {}

export class PromocodesApi extends restApi('Promocodes', {
  getPromocodesAsync: get('list', list.of(PromocodeDto)),
}) {}
