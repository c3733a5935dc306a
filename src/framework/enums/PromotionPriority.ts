import { enumTools } from '#core/records/enumTools';

/** Order of level-up promotions; the lower number is asked first. */
export enum PromotionPriority {
  Low,
  High,
}
export const PromotionPriorityTools = enumTools('PromotionPriority', PromotionPriority);
