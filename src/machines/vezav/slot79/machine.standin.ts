import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 79,
  name: 'Early Bird',
  theme: theme('gold', 'rooster, sunrise over mountains, cooking, croissant, hot beverage, tulip'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  paysWays: true,
  rules: [freeSpins(1, { count: 10, every: 40 })],
});
