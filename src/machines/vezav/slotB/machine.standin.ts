import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 935,
  name: 'Starlight Diner',
  theme: theme('red', 'hamburger, cup with straw, french fries, hot dog, pizza, pie'),
  icons: [3, 4, 5, 6, 7, 8, 9, 10],
  wild: 2,
  rules: [freeSpins(1, { count: 12, every: 45 })],
});
