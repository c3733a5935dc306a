import { theme } from '#standin/art/themes';
import { trailGame } from '../slot309/machine.standin';

export default trailGame(
  {
    id: 931,
    name: 'Goat Ridge',
    follows: 309,
    theme: theme('blue', 'goat, snow capped mountain, bell, cheese wedge, axe, camping'),
  },
  {
    fuel: 'herb',
    says: 'Herbs fill the meter. The full one starts super free spins with two walking wilds',
    freeSpins: 6,
  },
);
