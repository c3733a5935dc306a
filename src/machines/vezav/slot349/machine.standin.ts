import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 349,
  name: 'Dragon Book',
  theme: theme('red', 'dragon face, open book, crystal ball, mage, crown, crossed swords'),
});
