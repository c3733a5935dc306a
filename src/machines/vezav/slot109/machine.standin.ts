import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

const zeus = 14;
const middleReels = [1, 2, 3];

/** A part of Zeus lands on a middle reel and counts for all of it. In free spins he comes more often, and stays. */
const zeusReels: Rule = {
  name: 'zeusReels',
  says: 'The bear counts as wild on its whole reel, however little of it is seen',
  shows: zeus,
  every: 15,
  land(spin, isDue) {
    const { kind, last, random, result, game } = spin;
    const held = kind === 'free' ? ((last.restoredIconsIndexes as number[] | undefined) ?? []) : [];
    const free = middleReels.filter((reel) => !held.includes(reel));
    for (const cell of held) spin.setIcon(cell, zeus);
    if (free.length && (isDue || (kind === 'free' && !random.next(3)))) {
      const cells = spin.cellsOn(random.pick(free));
      const inSight = random.nextInRange(1, cells.length);
      for (const [index, cell] of (random.next(2) ? cells : cells.toReversed()).entries()) {
        spin.setIcon(cell, index < inSight ? zeus : random.pick(game.icons));
        if (index >= inSight) spin.changeAfterStop(cell, zeus);
      }
    }
    if (kind === 'free' && result.freeSpins) result.restoredIconsIndexes = spin.cellsOf(zeus);
  },
};

export default slotGame({
  id: 109,
  name: 'Honey Reels',
  trialSpins: 15_000,
  theme: theme('orange', 'honey pot, honeybee, sunflower, blossom, tulip, lady beetle', {
    [zeus]: 'bear: WILD',
    15: 'bear: STICKY',
  }),
  rowCount: 4,
  lineCount: 30,
  icons: [3, 4, 5, 6, 7, 8, 9, 10, 11, 12],
  wild: 2,
  wilds: [zeus],
  heights: { 2: 4 },
  rules: [freeSpins(1, { reTriggers: false }), zeusReels],
});
