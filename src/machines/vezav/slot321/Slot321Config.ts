export const slot321PotNames = ['mini', 'minor', 'major'];

export class Slot321StickyConfig {
  /** Coins, from the cheapest on. */
  readonly icons = [16, 17, 18, 19];
}
export class Slot321MainConfig {
  readonly stickyConfig = new Slot321StickyConfig();
  readonly slotConfig = { regularIcons: [3, 4, 5, 6, 7, 8, 9] };
}
