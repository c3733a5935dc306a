import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 185,
  name: 'Farm Market',
  theme: theme('green', 'cow face, rooster, ear of corn, pig face, tractor, carrot'),
});
