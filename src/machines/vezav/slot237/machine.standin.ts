import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 237,
  name: 'Clover Pots',
  theme: theme('green', 'four leaf clover, rainbow, money bag, top hat, beer mug, violin'),
});
