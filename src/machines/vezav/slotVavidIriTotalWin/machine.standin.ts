import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { wildShower } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 902,
  follows: 105,
  name: 'Ocean Storm',
  theme: theme('teal', 'water wave, anchor, spouting whale, octopus, tropical fish, spiral shell'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  wilds: [11, 12, 13, 14, 15, 16, 17, 18, 19],
  heights: { 2: 2 },
  rules: [freeSpins(1), wildShower()],
});
