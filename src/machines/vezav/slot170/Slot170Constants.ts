export const Slot170Constants = {
  /** These may stand under a wild that is stuck in free spins. */
  iconsForSubstituteOnFreeSpins: [3, 4, 5, 6, 7, 8, 9],
} as const;
