import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 367,
  name: 'Star Garden',
  theme: theme('night', 'glowing star, cherry blossom, butterfly, fairy, tulip, mushroom'),
});
