const SCATTER_ICON_IDS: readonly number[] = [1, 10];

export const Slot167Constants = {
  /** The plain scatter, and the featured one. */
  SCATTER_ICON_IDS,
  FEATURED_SCATTER_ICON_IDS: [10] as readonly number[],
  /** The icons of the three pots, the lowest first. */
  JACKPOT_ICON_IDS: [11, 12, 13] as readonly number[],
  /** The mode of free spins that the featured scatter wins. */
  POPCORN_FREE_SPINS: 2,
};
