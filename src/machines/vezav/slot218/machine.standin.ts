import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 218,
  name: 'Lucky Eggs',
  theme: theme('teal', 'hatching chick, rabbit face, tulip, egg, basket, butterfly'),
});
