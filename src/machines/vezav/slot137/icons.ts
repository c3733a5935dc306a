/** The icons of machine 137 beside the usual ones. */
export const slot137Icons = {
  empty: 11,
  /** Lies over the coins that have landed. */
  frame: 12,
  coins: [16, 17, 18, 19],
  /** The lowest jackpot first. */
  jackpots: [24, 25, 26, 27],
} as const;
