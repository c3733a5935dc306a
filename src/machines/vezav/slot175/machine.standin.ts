import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 175,
  name: 'Volcano',
  theme: theme('orange', 'volcano, palm tree, moai, parrot, hibiscus, pineapple'),
});
