import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

const small = 14;
const big = 15;

/** One or two burning wilds land and set the icons around them alight. A big one reaches the corners too. */
const burningWilds: Rule = {
  name: 'burningWilds',
  says: 'Burning wilds set the symbols around them alight, and these turn wild too',
  shows: small,
  every: 15,
  comesInFreeSpins: true,
  land(spin, isDue) {
    if (!isDue) return;
    const { game, random } = spin;
    const sources = drawPlainCells(spin, random.nextInRange(1, 3)).map((cell) => ({
      cell,
      icon: random.pick([small, big]),
    }));
    for (const { cell, icon } of sources) spin.setIcon(cell, icon);
    for (const { cell: source, icon } of sources) {
      for (const cell of spin.cellsOf(...game.icons)) {
        const down = Math.abs(Math.floor(cell / game.reelCount) - Math.floor(source / game.reelCount));
        const across = Math.abs((cell % game.reelCount) - (source % game.reelCount));
        if ((icon === big ? Math.max(down, across) : down + across) <= 1) {
          spin.changeAfterStop(cell, icon === big ? 20 : 19);
        }
      }
    }
  },
};

export default slotGame({
  id: 108,
  name: 'Burning Wilds',
  theme: theme('red', 'fire, bell, cherries, watermelon, grapes, lemon', {
    [small]: 'firecracker: WILD',
    [big]: 'bomb: WILD',
    22: 'sparkles',
    23: 'collision',
  }),
  reelCount: 6,
  rowCount: 5,
  lineCount: 40,
  playsAllLines: true,
  icons: [3, 4, 5, 6, 7, 8, 9, 10, 11],
  wild: 0,
  wilds: [small, big, 16, 17, 18, 19, 20, 21],
  rules: [freeSpins(1), burningWilds],
});
