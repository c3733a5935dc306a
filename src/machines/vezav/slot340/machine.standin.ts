import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 340,
  name: 'Ruby Rush',
  theme: theme('pink', 'red heart, ring, gem stone, rose, crown, strawberry'),
});
