import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 305,
  name: 'Comet Cash',
  theme: theme('night', 'comet, rocket, dollar banknote, flying saucer, alien, ringed planet'),
});
