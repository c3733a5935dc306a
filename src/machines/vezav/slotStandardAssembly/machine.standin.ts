import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 901,
  name: 'Desert Riders',
  theme: theme('orange', 'cowboy hat face, cactus, horse face, bison, snake, scorpion'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1, { every: 25, multiplier: 2 })],
});
