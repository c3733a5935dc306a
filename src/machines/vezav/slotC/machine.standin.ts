import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 936,
  name: 'Triple Tropics',
  theme: theme('teal', 'pineapple, palm tree, coconut, mango, banana, tropical drink'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1, { count: 5, every: 30, multiplier: 3 })],
});
