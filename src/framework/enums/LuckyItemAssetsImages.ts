import { enumTools } from '#core/records/enumTools';

/** Pictures of a lucky item's card. */
export enum LuckyItemAssetsImages {
  SwitchButtonImage,
  FrameImage,
  FindRibbonImage,
}
export const LuckyItemAssetsImagesTools = enumTools('LuckyItemAssetsImages', LuckyItemAssetsImages);
