import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 280,
  name: 'Neon Nights',
  theme: theme('night', 'mirror ball, tropical drink, saxophone, guitar, microphone, sunglasses'),
});
