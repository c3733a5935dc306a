import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { nudgingWild } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 937,
  name: 'Rhino Rush',
  theme: theme('gold', 'rhinoceros, sunrise, leafy green, lizard, watermelon, drum'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), nudgingWild({ every: 12 })],
});
