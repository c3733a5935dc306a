import { enumTools } from '#core/records/enumTools';

/** Items of the album's asset pack. */
export enum CollectiblesAssetItemType {
  BigViews,
  Tutorial,
  JokerChest,
  Cards,
  TopPanel,
  ChestPopup,
  ScratchCard,
}
export const CollectiblesAssetItemTypeTools = enumTools('CollectiblesAssetItemType', CollectiblesAssetItemType);
