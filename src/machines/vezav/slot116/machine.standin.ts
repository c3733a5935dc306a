import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

const dancer = 13;

/** A wild reel lands, and moves one reel to the left in each re-spin until it has reached the first. */
const dancingWild: Rule = {
  name: 'dancingWild',
  says: 'A reel of wilds dances one reel to the left in each re-spin',
  shows: dancer,
  every: 20,
  paysReSpins: true,
  land(spin, isDue) {
    if (isDue) spin.result.reSpinCount = spin.random.nextInRange(2, 5);
    else if (spin.kind !== 'reSpin') return;
    for (const cell of spin.cellsOn(spin.result.reSpinCount)) spin.setIcon(cell, dancer);
  },
};

export default slotGame({
  id: 116,
  name: 'Fiesta Dancers',
  theme: theme('pink', 'man dancing, party popper, guitar, parrot, hibiscus, accordion', {
    [dancer]: 'woman dancing: WILD',
  }),
  rowCount: 4,
  lineCount: 30,
  icons: [3, 4, 5, 6, 7, 8, 9, 10, 11],
  wild: 12,
  wilds: [dancer],
  heights: { 3: 2, 4: 2, 5: 2, 12: 4 },
  rules: [freeSpins(1), dancingWild],
});
