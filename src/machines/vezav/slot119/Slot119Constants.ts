import { smallSlotIds } from '../common/reels/SmallSlots.scene';

export const Slot119Constants = {
  WILD_ICON: 2,
  /** The coin of the free spins, and the one that only spins past. */
  COIN_ICON: 11,
  FAKE_COIN_ICON: 12,
  /** The reels of the further slots that turn wild, in their order. */
  WILD_REELS: [2, 3] as readonly number[],
  /** The further slots, in the order in which they open. Each has the reel engine of its number. */
  SLOTS: smallSlotIds as readonly number[],
};
