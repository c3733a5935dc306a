import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 105,
  name: 'Thunder Wilds',
  theme: theme('blue', 'high voltage, cloud with lightning, eagle, classical building, amphora, trident emblem'),
});
