import { inject } from '#core/di/inject';
import { IPromotionHandler } from './IPromotionHandler';

/** Offers a level-up to the promotions until one takes it. */
export class PromotionHandlerChain {
  private readonly handlers = inject.all(IPromotionHandler).toSorted((one, other) => one.priority - other.priority);

  /** Gives the handler that took it. */
  initialize(context: unknown, level: number): IPromotionHandler | undefined {
    return this.handlers.find((handler) => handler.tryHandlePromotion(context, level));
  }
}
