import { theme } from '#standin/art/themes';
import { honeyGame } from '../slot343/machine.standin';

export default honeyGame({
  id: 372,
  name: 'Honey Bear',
  follows: 343,
  theme: theme('green', 'bear, deciduous tree, honey pot, fish, mushroom, blueberries'),
});
