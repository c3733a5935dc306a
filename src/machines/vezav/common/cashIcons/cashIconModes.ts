import { DefaultCashIconsController } from '../../../framework/components/cash/CashIconsController';
import type { ISlotModeSwitchConfig, ISlotSwitchEngineConfig } from '../../../framework/reels/modes/slotSwitchers';

/** Writes their prices on the cash icons. */
export class Slot286CashIconsController extends DefaultCashIconsController {}

/** Says where the scene holds the progress toward the jackpots. */
export class Slot286JackpotProgressionConfig {
  /** The id of the node that holds the items of the progression. */
  jackpotProgressionItemsHolder = 'progression_items';
}

/** Each mode has the reel engine of its own number. */
export class Slot286SwitcherConfig implements ISlotModeSwitchConfig, ISlotSwitchEngineConfig {
  regularSlotMode = 0;
  freeSpinSlotMode = 1;
  respinSlotMode = 0;

  getModeEngineIndexes(mode: number): readonly number[] {
    return [mode];
  }
}
