import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 159,
  name: 'Sky Towers',
  theme: theme('blue', 'castle, rainbow, dove, unicorn, crown, old key'),
});
