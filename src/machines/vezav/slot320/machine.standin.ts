import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 320,
  name: 'Lantern Lake',
  theme: theme('night', 'red paper lantern, lotus, swan, folding hand fan, fish, teapot'),
});
