import { plannedMachine, theme } from '#standin/art/themes';

export default plannedMachine({
  id: 188,
  name: 'Bingo Ticket',
  theme: theme('violet', 'admission tickets, pool 8 ball, glowing star, trophy, party popper, balloon'),
});
