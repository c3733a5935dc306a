import { theme } from '#standin/art/themes';
import { popcornGame } from '../slot167/machine.standin';

export default popcornGame({
  id: 922,
  name: 'Drive-in Night',
  follows: 167,
  theme: theme('violet', 'film projector, ticket, oncoming automobile, pizza, crescent moon, cup with straw', {
    10: 'popcorn: DOUBLE',
    11: 'admission tickets: MINI',
    12: 'film frames: MINOR',
    13: 'movie camera: MAJOR',
  }),
});
