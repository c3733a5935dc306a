import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 112,
  name: 'Giant Gems',
  theme: theme('violet', 'gem stone, ring, crown, crystal ball, red heart, large orange diamond'),
});
