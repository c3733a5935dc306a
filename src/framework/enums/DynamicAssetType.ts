import { enumTools } from '#core/records/enumTools';

/** Features that describe their dynamic assets. */
export enum DynamicAssetType {
  Crafting = 0,
  DavaZirid = 1,
  Ftue = 2,
  GameRoom = 3,
  HatchingGifts = 4,
  DozaZovav = 5,
  Vurevid = 6,
  Maze = 7,
  NewStore = 8,
  Pet = 9,
  PowerPlay = 10,
  PrimePass = 11,
  QuestCenter = 12,
  ZuviZezoravav = 13,
  RewardsContent = 14,
  Rush = 15,
  Raraz = 16,
  SpotTheDiff = 17,
  Tournaments = 18,
  Vault2 = 19,
  VipCenter = 20,
}
export const DynamicAssetTypeTools = enumTools('DynamicAssetType', DynamicAssetType);
