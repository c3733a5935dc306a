import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 49,
  name: 'Golden Web',
  theme: theme('violet', 'spider, spider web, butterfly, lady beetle, honeybee, cricket'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  paysWays: true,
  rules: [freeSpins(1, { count: 8 })],
});
