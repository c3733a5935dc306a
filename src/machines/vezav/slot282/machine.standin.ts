import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { bigIcons } from '#standin/slots/rules/movingIcons';
import { puzzle } from '#standin/slots/rules/puzzle';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 282,
  playsAllLines: true,
  name: 'Turkey Trot',
  theme: theme('orange', 'turkey, red apple, ear of corn, maple leaf, mushroom, grapes', { 12: 'puzzle piece' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1, { every: 30 }), bigIcons([3, 4, 5, 6], { every: 14 }), ...puzzle({ shows: 12 })],
});
