import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { nudgingWild } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 904,
  name: 'Panda Push',
  theme: theme('green', 'panda, bullseye, dumpling, teapot, fortune cookie, tanabata tree'),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), nudgingWild({ every: 15 })],
});
