/** The booster that doubles the points of dishes for a while. */
export class CraftingBoosterService {
  /** Until then the pages greet the booster. */
  boosterUniqueAnimationAlreadyShown = false;

  async initializeCraftingBoosterServiceAsync(): Promise<void> {}
  isCraftingBoosterAvailable(): boolean {
    return false;
  }
  /** None while no booster runs. */
  getCraftingBoosterExpirationDate(): Date | undefined {
    return undefined;
  }
}
export { CraftingBoosterService as ICraftingBoosterService };
