export const quickHitIcon = 13;
export const emptyIcon = 11;

/** From so many icons on, what a series of re-spins pays, in total bets. */
export const slot170Pots = [
  { from: 5, multiplier: 2 },
  { from: 7, multiplier: 4 },
  { from: 9, multiplier: 10 },
  { from: 12, multiplier: 40 },
  { from: 15, multiplier: 100 },
] as const;

/** Returns the place of the pot that so many icons have reached, or -1. */
export const potOf = (count: number) => slot170Pots.findLastIndex(({ from }) => count >= from);
