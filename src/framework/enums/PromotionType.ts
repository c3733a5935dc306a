import { enumTools } from '#core/records/enumTools';

/** Promotions of the casino. */
export enum PromotionType {
  FreeDoubleXp,
  FreeTripleXp,
  LevelUpBoom,
  TenLevelUpBonus,
  DoubleStatusPoints,
  TripleStatusPoints,
  DoubleCoinsBonus,
  TripleCoinBonus,
  CollectiblesCompleteGroup,
  CollectiblesCompleteAlbum,
}
export const PromotionTypeTools = enumTools('PromotionType', PromotionType);
