import { enumTools } from '#core/records/enumTools';

/** Where crafting was opened from. */
export enum CraftingScreenSources {
  Unknown,
  SidePanel,
  SingleCraftReadyPopup,
  OrderedCraftReadyPopup,
}
export const CraftingScreenSourcesTools = enumTools('CraftingScreenSources', CraftingScreenSources);
