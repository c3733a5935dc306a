import { enumTools } from '#core/records/enumTools';
import { date, int, list, record, string } from '#core/records/fields';
import { get, orNone, post, restApi } from '#framework/api/pipeline/restApi';

export enum StoreCouponUserStatus {
  None,
  Available,
  Applied,
}
export const StoreCouponUserStatusTools = enumTools('StoreCouponUserStatus', StoreCouponUserStatus);

export class StoreCouponStatusDto {
  showTimer = false;
  backgroundText = string();
  userStatus = string();
}

export class StoreCouponStatus {
  readonly showTimer: boolean;
  readonly backgroundText: string | undefined;
  readonly userStatus: StoreCouponUserStatus;

  constructor({ showTimer, backgroundText, userStatus }: StoreCouponStatusDto) {
    this.showTimer = showTimer;
    this.backgroundText = backgroundText;
    this.userStatus = StoreCouponUserStatusTools.fromText(userStatus, StoreCouponUserStatus.None);
  }
}

export class StoreCoupon {
  couponId = int();
  expiration = date();
  status = record(StoreCouponStatusDto, new StoreCouponStatusDto());
}
export class StoreCouponsResponse {
  coupons = list(StoreCoupon, []);
}

export class StoreCouponsApi extends restApi('StoreCoupons', {
  getStoreCouponsAsync: get('store-coupons', StoreCouponsResponse),
  applyStoreCouponAsync: orNone(
    post('apply-store-coupon', StoreCoupon, ({ couponId }: Pick<StoreCoupon, 'couponId'>) => ({ couponId })),
  ),
}) {}
