import { theme } from '#standin/art/themes';
import { SeededRandom } from '#standin/SeededRandom';
import { makeLines } from '#standin/slots/fields';
import { fallingIcons } from '#standin/slots/rules/fallingIcons';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 84,
  name: 'Chatty Polly',
  theme: theme('green', 'parrot, speech balloon, red apple, coconut, grapes, peanuts'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  // The machine draws them itself, since its reels are not level.
  lines: makeLines(5, 3, 20, new SeededRandom({ random: 84 })),
  trialSpins: 10_000,
  rules: [freeSpins(1, { count: 8, every: 45 }), fallingIcons()],
});
