import { theme } from '#standin/art/themes';
import { fallingIcons } from '#standin/slots/rules/fallingIcons';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 57,
  name: 'Berry Burst',
  theme: theme('violet', 'blueberries, pie, strawberry, cherries, kiwi fruit, peach'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  trialSpins: 10_000,
  rules: [freeSpins(1, { count: 8, every: 45, reTriggers: false }), fallingIcons()],
});
