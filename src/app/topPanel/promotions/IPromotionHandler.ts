import { service } from '#core/di/service';
import type { PromotionPriority } from '#framework/enums/PromotionPriority';

/** Knows the levels that one promotion marks. */
export interface IPromotionHandler {
  readonly priority: PromotionPriority;
  /** True when the level is one of them. `context` is whatever the caller shows the promotion in. */
  tryHandlePromotion(context: unknown, level: number): boolean;
}
export const IPromotionHandler = service<IPromotionHandler>('IPromotionHandler');
