import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 900,
  isDemo: true,
  name: 'Lucky Stars',
  theme: theme('violet', 'glowing star, crown, bell, cherries, grapes, lemon'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1)],
  custom: { jackpotCountingDelta: 100 },
  strips: [
    [3, 4, 5, 6, 7, 8, 1, 9, 3, 5, 2, 4],
    [4, 6, 3, 7, 1, 5, 8, 9, 4, 2, 6, 3],
    [5, 3, 8, 4, 9, 1, 6, 7, 5, 2, 3, 8],
    [6, 7, 4, 3, 8, 5, 9, 1, 6, 4, 2, 7],
    [7, 8, 5, 9, 3, 6, 4, 1, 7, 5, 8, 2],
  ],
  lines: [
    [1, 1, 1, 1, 1],
    [0, 0, 0, 0, 0],
    [2, 2, 2, 2, 2],
    [0, 1, 2, 1, 0],
    [2, 1, 0, 1, 2],
  ],
});
