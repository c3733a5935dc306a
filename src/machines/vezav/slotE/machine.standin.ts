import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { stickyWilds } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 938,
  name: 'Lollipop Lane',
  theme: theme('pink', 'lollipop, candy, chocolate bar, custard, shaved ice, cookie'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1, { count: 7, every: 40, reTriggers: false }), stickyWilds()],
});
