import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

const wild = 2;

/** Some symbols count as wilds when the reels stand. */
const wind: Rule = {
  name: 'wind',
  says: 'The wind may turn up to six symbols wild in any spin',
  shows: wild,
  every: 15,
  comesInFreeSpins: true,
  land(spin, isDue) {
    if (!isDue) return;
    for (const cell of drawPlainCells(spin, spin.random.nextInRange(3, 7))) spin.changeAfterStop(cell, wild);
  },
};

export default slotGame({
  id: 236,
  name: 'Blossom Wind',
  theme: theme('pink', 'cherry blossom, japanese castle, carp streamer, folding hand fan, wind chime, teapot'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild,
  heights: { 3: 3, 4: 3 },
  rules: [freeSpins(1, { multiplier: 2 }), wind],
});
