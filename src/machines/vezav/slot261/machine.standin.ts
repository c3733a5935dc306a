import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 261,
  name: 'Jungle Steps',
  theme: theme('green', 'tiger face, parrot, banana, monkey face, snake, hibiscus'),
});
