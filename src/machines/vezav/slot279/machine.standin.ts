import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { drawPlainCells, wildShower } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

const wild = 2;
const showeredWild = 13;

const swarm: Rule = {
  name: 'swarm',
  says: 'In free spins bees fly in, and turn up to three symbols wild',
  shows: wild,
  land(spin) {
    if (spin.kind !== 'free') return;
    for (const cell of drawPlainCells(spin, spin.random.nextInRange(1, 4))) spin.changeAfterStop(cell, wild);
  },
};

export default slotGame({
  id: 279,
  name: 'Bee Meadow',
  theme: theme('gold', 'honeybee, sunflower, honey pot, tulip, hibiscus, butterfly'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild,
  wilds: [showeredWild],
  rules: [freeSpins(1, { reTriggers: false }), swarm, wildShower({ count: 3 })],
});
