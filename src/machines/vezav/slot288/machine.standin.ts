import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { wheel } from '#standin/slots/rules/wheel';
import { slotGame } from '#standin/slots/slotGame';
import { emptyIcon, retriggerScatter, scatter, wheelIcon } from './Slot288Config';

const greatestMultiplier = 5;

/** An icon is stretched over each of two or three reels, the first among them. */
const expandedIcons: Rule = {
  name: 'expandedIcons',
  says: 'A tall symbol may stretch over its whole reel, on two or three reels at once',
  shows: 3,
  every: 12,
  comesInFreeSpins: true,
  land(spin, isDue) {
    if (!isDue) return;
    const { random, game } = spin;
    const icon = random.pick(game.icons.slice(0, 4));
    const reels = [0, 1, 2, 3, 4].slice(0, 2 + random.next(2));
    for (const reel of reels) {
      const cells = spin.cellsOn(reel);
      for (const cell of cells) {
        spin.setIcon(cell, emptyIcon);
        spin.changeAfterStop(cell, icon);
      }
    }
  },
};

/** The wins of free spins count once more with each of them. */
const growingMultiplier: Rule = {
  name: 'growingMultiplier',
  says: `In free spins each spin counts more than the one before, up to x${greatestMultiplier}`,
  shows: scatter,
  settle(spin) {
    const { kind, result } = spin;
    if (kind !== 'free') return;
    const factor = Math.min(greatestMultiplier, result.currentFreeSpins);
    result.increasingFreeSpinMultiplier = factor;
    for (const line of result.winLines.filter(({ lineIndex }) => lineIndex)) {
      spin.addWin((factor - 1) * line.winAmount);
      line.winAmount *= factor;
    }
  },
};

export default slotGame({
  id: 288,
  name: 'Giraffe Heights',
  theme: theme('orange', 'giraffe, sunset, leafy green, watermelon, lizard, butterfly', {
    [retriggerScatter]: 'sunset: +SPINS',
    [emptyIcon]: 'herb',
    [wheelIcon]: 'ferris wheel: WHEEL',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(scatter), expandedIcons, growingMultiplier, wheel(wheelIcon)],
});
