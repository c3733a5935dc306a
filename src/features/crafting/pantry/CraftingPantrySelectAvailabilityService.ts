/** Whether the player can take ingredients from the pantry now. Ask it before a page of the pantry is asked for. */
export class CraftingPantrySelectAvailabilityService {
  readonly pantrySelectAvailable: boolean = false;
}
export { CraftingPantrySelectAvailabilityService as ICraftingPantrySelectAvailabilityService };
