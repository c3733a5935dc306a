/** By the count of free spins, with the icon that stands for it on the wheel and on the reels. */
export const scatterKinds = [
  { icon: 31, freeSpins: 6 },
  { icon: 32, freeSpins: 8 },
  { icon: 33, freeSpins: 10 },
  { icon: 34, freeSpins: 12 },
  { icon: 35, freeSpins: 8, hasMultipliers: true },
] as const;

export const Slot148Constants = {
  /** One for each reel, since all cells with one icon play together. */
  RANDOM_WILD_ICON_IDS: [16, 17, 18, 19, 20],
  MULTIPLIERS_WILD_ICON_IDS: [21, 22, 23],
  /** The server sends them for cells whose icon is still to come. */
  SERVER_FAKE_ICONS: [24],
  MULTIPLIERS_FREE_SPINS_MODE: 2,
  /** Counted from 1: in those free spins it carries nothing but wilds. */
  MULTIPLIERS_REEL: 3,
} as const;
