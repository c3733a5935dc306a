import { enumTools } from '#core/records/enumTools';

/** Groups within the items of the album's asset pack. */
export enum CollectiblesAssetItemGroup {
  Root,
  BigViewBackgrounds,
  BigViewSetIcons,
  JokerChestBackground,
  JokerChestSetIcons,
  ChestCardBackground,
  ChestPopupBackground,
}
export const CollectiblesAssetItemGroupTools = enumTools('CollectiblesAssetItemGroup', CollectiblesAssetItemGroup);
