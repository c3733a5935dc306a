import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 317,
  name: 'Pearl Bay',
  theme: theme('teal', 'tropical fish, spiral shell, coral, dolphin, octopus, crab'),
});
