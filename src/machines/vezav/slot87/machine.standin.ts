import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { bigIcons, drawPlainCells } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

const mask = 13;

/** Masks take the place of some symbols. All of them hide the same one. */
const masks: Rule = {
  name: 'masks',
  says: 'All masks of a spin hide the same symbol',
  shows: mask,
  every: 12,
  comesInFreeSpins: true,
  stripIcons: [mask, mask],
  land(spin, isDue) {
    const face = spin.random.pick(spin.game.icons);
    const cells = spin.cellsOf(mask);
    for (const cell of cells) spin.setIcon(cell, face);
    if (!isDue) return;
    for (const cell of drawPlainCells(spin, 5)) {
      spin.setIcon(cell, mask);
      spin.changeAfterStop(cell, face);
    }
  },
};

export default slotGame({
  id: 87,
  name: 'Masked Ball',
  theme: theme('pink', 'performing arts, rose, violin, crown, ring, folding hand fan', {
    12: 'top hat: WILD',
    [mask]: 'disguised face',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9, 10],
  wild: 2,
  wilds: [12],
  rowCount: 4,
  rules: [freeSpins(1), bigIcons([3, 4, 5, 6]), masks],
});
