import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 137,
  name: 'Coin Harbor',
  theme: theme('blue', 'sailboat, anchor, coin, compass, lobster, ring buoy'),
});
