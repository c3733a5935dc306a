import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

const tallWild = 15;

/** Wilds fill all three lines of one or two reels behind the first. */
const wildReels: Rule = {
  name: 'wildReels',
  every: 15,
  comesInFreeSpins: true,
  land(spin, isDue) {
    if (!isDue) return;
    const reels = [1, 2, 3, 4];
    for (let count = spin.random.nextInRange(1, 3); count; count--) {
      const [reel] = reels.splice(spin.random.next(reels.length), 1);
      for (const cell of spin.cellsOn(reel!)) spin.setIcon(cell, tallWild);
    }
  },
};

export default slotGame({
  id: 903,
  name: 'Foxwood Gold',
  theme: theme('orange', 'fox, owl, hedgehog, chestnut, maple leaf, mushroom', { [tallWild]: 'deciduous tree: WILD' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  wilds: [tallWild],
  rules: [freeSpins(1), wildReels],
});
