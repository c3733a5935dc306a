import { enumTools } from '#core/records/enumTools';

/** Bought boosters. */
export enum BoosterIndicatorType {
  None,
  PalaceLeaves,
  PalaceStars,
  StarShopBooster,
  CraftingPoints,
}
export const BoosterIndicatorTypeTools = enumTools('BoosterIndicatorType', BoosterIndicatorType);
