import { service } from '#core/di/service';
import { enumTools } from '#core/records/enumTools';
import type { CraftingResourceItem } from '#framework/api/crafting/CraftingResourcePackage';

/** The boxes of ingredients, from the usual one to the best. */
export enum CraftingBoxTypes {
  Basic,
  Silver,
  Gold,
}
export const CraftingBoxTypesTools = enumTools('CraftingBoxTypes', CraftingBoxTypes);

/** Shows a box of ingredients that another feature has paid. */
export interface ICraftingBoxPopupController {
  /** It resolves when the player has closed the popup. */
  showCraftingBoxPopupAsync(
    packageId: number,
    packageType: CraftingBoxTypes,
    resources: readonly CraftingResourceItem[],
  ): Promise<void>;
}
export const ICraftingBoxPopupController = service<ICraftingBoxPopupController>('ICraftingBoxPopupController');
