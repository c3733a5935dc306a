import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 332,
  name: 'Safari Sun',
  theme: theme('orange', 'lion, sun, giraffe, elephant, zebra, flamingo'),
});
