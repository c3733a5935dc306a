import { theme } from '#standin/art/themes';
import { fallingIcons } from '#standin/slots/rules/fallingIcons';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 946,
  name: 'First Snow',
  theme: theme('red', 'fallen leaf, snowflake, jack o lantern, hedgehog, mushroom, maple leaf', {
    23: 'snowman',
    24: 'penguin',
    25: 'gloves',
    26: 'christmas tree',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1, { count: 8, every: 40 }), fallingIcons()],
});
