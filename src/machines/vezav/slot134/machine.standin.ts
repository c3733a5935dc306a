import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 134,
  name: 'Royal Bells',
  theme: theme('night', 'bell, crown, ribbon, castle, trumpet, rose'),
});
