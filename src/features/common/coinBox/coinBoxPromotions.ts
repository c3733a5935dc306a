import { PromotionTooltipEvent } from '#app/topPanel/xpBar/xpBarEvents';
import { PromotionTooltipType } from '#framework/enums/PromotionTooltipType';

export interface CoinBoxPromotions {
  readonly hasSale: boolean;
  /** How many percent more coins the box pays; 0 for none. */
  readonly percent: number;
  /** By how much the next box starts fuller; 0 for none. */
  readonly seedMultiplier: number;
}

/** Tells of the best promotion of a box. */
export abstract class CoinBoxPromotionEvent extends PromotionTooltipEvent {
  override readonly isAnnouncement = true;
  readonly multiplier: number;
  readonly percent: number;

  constructor(type: PromotionTooltipType, { hasSale, percent, seedMultiplier }: CoinBoxPromotions) {
    super(type, hasSale ? 'Sale' : percent > 0 ? 'MoreCoins' : 'DoubleSeed');
    this.multiplier = seedMultiplier;
    this.percent = percent;
  }
}
export class PromotionVaultMoreCoins extends CoinBoxPromotionEvent {
  static readonly type = PromotionTooltipType.DepositBoxIndicator;

  constructor(promotions: CoinBoxPromotions) {
    super(PromotionVaultMoreCoins.type, promotions);
  }
}
export class Vault2MoreCoinsPromotion extends CoinBoxPromotionEvent {
  static readonly type = PromotionTooltipType.Vault2Indicator;

  constructor(promotions: CoinBoxPromotions) {
    super(Vault2MoreCoinsPromotion.type, promotions);
  }
}
