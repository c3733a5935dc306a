import { service } from '#core/di/service';
import type { CouponGift, CouponType } from '../../api/coupons/couponRecords';
import type { GiftFriend } from '../../api/coupons/GiftFriend';

/** The gifts that players send each other. Its calls fail as server calls do. */
export interface ICouponsManager {
  sendGiftAsync(type: CouponType, recipients: readonly GiftFriend[]): Promise<void>;
  /** Has the server book a received coupon, and gives its coins. Showing them is left to the caller. */
  collectGiftAsync(coupon: CouponGift): Promise<number>;
}
export const ICouponsManager = service<ICouponsManager>('ICouponsManager');
