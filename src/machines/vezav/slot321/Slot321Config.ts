import { json } from '#core/records/fields';
import type * as kit from '../../kit';

export const slot321PotNames = ['mini', 'minor', 'major'];

/** How many cells of each reel are seen. */
export const slot321ReelHeights = [2, 3, 3, 3, 2];

export class Slot321StickyConfig {
  /** Coins, from the cheapest on, and then the pots. */
  readonly icons = [15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30];
  readonly emptyIconId = 0;
  readonly collectSound = 'collect_sound';
  readonly holder = 'holder_sticky';
}
/** A section of "custom_config.json". */
export class Slot321LandingIconsConfig implements kit.ILandingIconsConfig {
  landingIcons = json({ Scatter: [1] }) as kit.LandingIcons;
}
export class Slot321MainConfig {
  readonly stickyConfig = new Slot321StickyConfig();
  readonly slotConfig = {
    jackpotIcons: [28, 29, 30],
    /** What empty cells show while the reels turn. */
    regularIcons: [3, 4, 5, 6, 7, 8, 9],
    regularFsIcons: [3, 4, 5, 6],
  };
}
