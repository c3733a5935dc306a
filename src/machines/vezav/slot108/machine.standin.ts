import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 108,
  name: 'Burning Wilds',
  theme: theme('red', 'fire, bell, cherries, watermelon, grapes, lemon'),
});
