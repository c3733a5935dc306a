import { inject } from '#core/di/inject';
import { PromotionPriority } from '#framework/enums/PromotionPriority';
import { PromotionType } from '#framework/enums/PromotionType';
import { IPromotionManager } from '#framework/services/promotions/PromotionManager';
import type { IPromotionHandler } from './IPromotionHandler';

/** Marks the levels that end in the promotion's digit. */
export class TenLevelUpBonusPromotionHandler implements IPromotionHandler {
  readonly priority = PromotionPriority.High;
  private readonly promotionManager = inject(IPromotionManager);

  tryHandlePromotion(_context: unknown, level: number): boolean {
    const type = PromotionType.TenLevelUpBonus;
    return this.promotionManager.isActive(type) && level % 10 === this.promotionManager.getPromotionData(type);
  }
}
