import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 148,
  name: 'Carnival Wheel',
  theme: theme('pink', 'ferris wheel, circus tent, balloon, carousel horse, clown face, admission tickets'),
});
