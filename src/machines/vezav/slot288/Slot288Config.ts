import { int } from '#core/records/fields';
import type * as kit from '../../kit';

export const scatter = 1;
export const wheelIcon = 10;
/** Where an icon is stretched over its reel, the reel stops on this one in the other cells. */
export const emptyIcon = 77;
/** The scatter of free spins, which adds to them. */
export const retriggerScatter = 56;
export const expandedHeight = 3;
export const expandedIconsState = 'ExpandedIcons';
export const beginFreeSpinsState = 'BeginFreeSpins';

// Sections of "custom_config.json". Times are in milliseconds.

export class Slot288AnticipationSpinConfig implements kit.IAnticipationSpinConfig {
  spinSpeed = 20;
  duration = 500;
  accelerationDuration = 1200;
}
export class Slot288ReelStopDelayConfig {
  /** Between the stop of the reels and the icons that stretch. */
  reelStopDelay = int(300);
}
export class Slot288EmptyIconConfig {
  emptyIconId = int(emptyIcon);
}
export class Slot288IconReplaceConfig {
  iconToReplace = int(scatter);
  iconForWhichReplace = int(retriggerScatter);
}
