import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 310,
  name: 'Treasure Map',
  theme: theme('teal', 'treasure chest, world map, parrot, pirate flag, compass, anchor'),
});
