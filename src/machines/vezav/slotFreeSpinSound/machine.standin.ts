import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 928,
  name: 'Sundae Van',
  theme: theme('pink', 'soft ice cream, delivery truck, doughnut, cupcake, custard, cookie'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1, { count: 8, every: 40 })],
});
