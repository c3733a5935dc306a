import type { Next, Scenes } from '#test/machines/scenes';

/** Each free spin brings two presents. */
const series = (presents: number): Next => ({
  rule: 'freeSpins',
  draws: { 3: 2 },
  state: { goblins: { presents, bets: 200 * presents } },
});

export default {
  pot: series(17),
  /** The pot is won in the last free spin. */
  last: series(14),
} satisfies Scenes;
