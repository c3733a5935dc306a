import { enumTools } from '#core/records/enumTools';
import { enumOf } from '#core/records/fields';

export enum CouponMultiplierName {
  Unknown = 0,
  /** Multiplies the coins of gifts from friends. */
  FriendsGift = 1,
}
export const CouponMultiplierNameTools = enumTools('CouponMultiplierName', CouponMultiplierName);

export class CouponMultiplier {
  constructor(
    public name = enumOf(CouponMultiplierNameTools, CouponMultiplierName.Unknown),
    public value = 0,
    public duration = 0,
  ) {}
}
