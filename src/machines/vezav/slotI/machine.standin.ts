import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { bigIcons } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 942,
  name: 'Dino Giants',
  theme: theme('green', 'sauropod, nest with eggs, t rex, lizard, volcano, bone'),
  icons: [3, 4, 5, 6, 7, 8, 9, 10],
  wild: 2,
  rules: [freeSpins(1), bigIcons([3, 4, 5, 6], { size: 3, every: 15, firstReels: 1 })],
});
