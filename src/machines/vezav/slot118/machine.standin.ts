import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 118,
  name: 'Mini Slots',
  theme: theme('pink', 'slot machine, cherries, bell, gem stone, grapes, lemon'),
});
