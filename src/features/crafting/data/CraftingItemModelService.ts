import { inject } from '#core/di/inject';
import { ICraftingPantrySelectAvailabilityService } from '../pantry/CraftingPantrySelectAvailabilityService';
import { CraftItemCompletionStates } from './craftingEnums';
import type { CraftItemDto, CraftItemModel } from './craftingModels';

const { CanBeCraftedWithBuying, CanBeCraftedWithoutBuying, CanNotBeCrafted } = CraftItemCompletionStates;

/** Tells whether a dish can be cooked, also with the help of the pantry. */
export class CraftingItemModelService {
  /** How many ingredients the dish that was last asked about still needs. */
  craftItemNeededIngredientsCount = 0;
  private readonly pantry = inject(ICraftingPantrySelectAvailabilityService);

  async getCraftItemModelStateAsync(dish: CraftItemDto | CraftItemModel): Promise<CraftItemCompletionStates> {
    const resources = 'resources' in dish ? dish.resources : dish.resourceItems;
    const missing = resources.filter(({ missingCount }) => missingCount > 0);
    const count = missing.reduce((sum, { missingCount }) => sum + missingCount, 0);
    this.craftItemNeededIngredientsCount = count;
    if (!count) return CanBeCraftedWithoutBuying;
    if (missing.some(({ isLocked }) => isLocked)) return CanNotBeCrafted;
    return count <= (await this.getPantrySelectItemsCountAsync()) ? CanBeCraftedWithBuying : CanNotBeCrafted;
  }

  /** How many ingredients the player may take from the pantry. */
  getPantrySelectItemsCountAsync(): Promise<number> {
    return this.pantry.getItemsCountAsync();
  }
}
export { CraftingItemModelService as ICraftingItemModelService };
