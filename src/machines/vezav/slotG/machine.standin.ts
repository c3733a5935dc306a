import { theme } from '#standin/art/themes';
import { fallingIcons } from '#standin/slots/rules/fallingIcons';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 940,
  name: 'Nutty Drop',
  theme: theme('orange', 'chipmunk, chestnut, peanuts, mushroom, owl, beaver'),
  icons: [3, 4, 5, 6, 7, 8, 9, 10],
  wild: 2,
  rules: [freeSpins(1, { count: 10, every: 50 }), fallingIcons({ every: 10 })],
});
