import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 125,
  name: 'Gold Mine',
  theme: theme('orange', 'money bag, pick, firecracker, gem stone, cowboy hat face, horse face'),
});
