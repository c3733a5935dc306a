import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { wildReels } from '#standin/slots/rules/wildReels';
import { slotGame } from '#standin/slots/slotGame';

const puffer = 2;

/** Only the rule lands wilds, so that every one of them grows. */
export default slotGame({
  id: 945,
  name: 'Puffer Party',
  theme: theme('blue', 'blowfish, coral, jellyfish, crab, shrimp, spiral shell'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wilds: [puffer],
  rules: [freeSpins(1, { count: 10, every: 45 }), wildReels(puffer, { grows: true, every: 6 })],
});
