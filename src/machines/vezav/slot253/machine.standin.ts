import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 253,
  name: 'Moon Respins',
  theme: theme('night', 'first quarter moon face, glowing star, ringed planet, owl, rocket, telescope'),
});
