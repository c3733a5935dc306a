import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 167,
  name: 'Popcorn Party',
  theme: theme('teal', 'popcorn, party popper, cup with straw, clapper board, hot dog, candy'),
});
