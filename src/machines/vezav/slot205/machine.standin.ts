import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 205,
  name: 'Amber Palace',
  theme: theme('red', 'castle, crown, large orange diamond, princess, swan, old key'),
});
