import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 109,
  name: 'Honey Reels',
  theme: theme('orange', 'honey pot, honeybee, sunflower, bear, tulip, lady beetle'),
});
