import { theme } from '#standin/art/themes';
import { coinsAs, pearlGame } from '../slot317/machine.standin';

export default pearlGame({
  id: 330,
  name: 'Badger Bakery',
  follows: 317,
  theme: theme('gold', 'badger, pie, pretzel, croissant, cupcake, bread', { ...coinsAs('bagel'), 11: 'sheaf of rice' }),
});
