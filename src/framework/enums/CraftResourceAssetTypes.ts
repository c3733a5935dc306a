import { enumTools } from '#core/records/enumTools';

/** Pictures of a crafting resource. */
export enum CraftResourceAssetTypes {
  Basic,
  Big,
  Shelf,
}
export const CraftResourceAssetTypesTools = enumTools('CraftResourceAssetTypes', CraftResourceAssetTypes);
