import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { wildShower } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 934,
  name: 'April Showers',
  theme: theme('blue', 'umbrella with rain drops, rainbow, tulip, duck, snail, herb'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  wilds: [11],
  rules: [freeSpins(1), wildShower({ count: 5, every: 12 })],
});
