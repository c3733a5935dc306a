import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

/** By cocoon, what comes out of it: a wild, or one of the dearest icons. */
const hatching = { 13: 2, 14: 3, 15: 4 } as const;

const cocoons: Rule = {
  name: 'cocoons',
  says: 'Caterpillars turn into wilds and dear symbols before the lines pay',
  shows: 13,
  every: 12,
  comesInFreeSpins: true,
  land(spin, isDue) {
    if (!isDue) return;
    for (const cell of drawPlainCells(spin, 5)) {
      const cocoon = spin.random.pick([13, 14, 15] as const);
      spin.setIcon(cell, cocoon);
      spin.changeAfterStop(cell, hatching[cocoon]);
    }
  },
};

export default slotGame({
  id: 91,
  name: 'Butterfly Waltz',
  theme: theme('teal', 'butterfly, hibiscus, bouquet, lady beetle, sunflower, snail', {
    13: 'bug',
    14: 'bug',
    15: 'bug',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9, 10],
  wild: 2,
  trialSpins: 10_000,
  rules: [freeSpins(1, { count: 8, every: 40 }), cocoons],
});
