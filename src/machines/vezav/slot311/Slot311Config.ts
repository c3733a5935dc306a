import { int, json, list } from '#core/records/fields';
import type * as kit from '../../kit';

export const slot311Icons = { scatter: 1, wild: 2, mystery: 13, stickyScatter: 14, high: [3, 4, 5] } as const;

/** What spins past in the place of a mystery icon. */
export class Slot311FakeReelsConfig {
  mysteryIconId = int(slot311Icons.mystery);
  mysteryIconReplacements = list(Number, [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12]);
}
export class Slot311LandingIconsConfig implements kit.ILandingIconsConfig {
  landingIcons = json({ Scatter: [1, 14, 15, 16, 17, 18, 25, 26] }) as kit.LandingIcons;
}
export class Slot311MiniGameConfig {
  miniGamePopupCloseDelay = int(1500);
}

/** The id of the progressive state that holds the points of the puzzle. */
export const PROGRESSIVE_TYPE = 1;
/** The points at which each part of the pyramid is complete. */
export const puzzleCheckpoints = [8, 18, 30, 44];
