import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 141,
  name: 'Wolf Trail',
  theme: theme('night', 'wolf, full moon, evergreen tree, eagle, bison, deer'),
});
