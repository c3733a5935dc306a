import { enumTools } from '#core/records/enumTools';

export enum LuckyItemAssetsImages {
  SwitchButtonImage,
  FrameImage,
  FindRibbonImage,
}
export const LuckyItemAssetsImagesTools = enumTools('LuckyItemAssetsImages', LuckyItemAssetsImages);
