import { enumTools } from '#core/records/enumTools';

/** Features that describe their dynamic assets. */
export enum DynamicAssetType {
  Crafting,
  DavaZirid,
  Ftue,
  GameRoom,
  HatchingGifts,
  DozaZovav,
  Vurevid,
  Maze,
  NewStore,
  Pet,
  PowerPlay,
  PrimePass,
  QuestCenter,
  ZuviZezoravav,
  RewardsContent,
  Rush,
  Raraz,
  SpotTheDiff,
  Tournaments,
  Vault2,
  VipCenter,
}
export const DynamicAssetTypeTools = enumTools('DynamicAssetType', DynamicAssetType);
