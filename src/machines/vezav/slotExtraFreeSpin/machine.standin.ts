import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { puzzle } from '#standin/slots/rules/puzzle';
import { slotGame } from '#standin/slots/slotGame';

const scatter = 1;
const wild = 2;
const icons = [3, 4, 5, 6, 7, 8, 9];

export default slotGame({
  id: 921,
  name: 'Noodle House',
  theme: theme('teal', 'cook, steaming bowl, sushi, shrimp, dumpling, chopsticks', { 12: 'puzzle piece' }),
  icons,
  wild,
  engines: [{}, { icons: [scatter, ...icons, wild] }],
  rules: [
    {
      ...freeSpins(scatter, { count: 8, every: 25, engine: 1 }),
      says: 'Three pay twice your bet, and win 8 free spins with far more wilds',
    },
    ...puzzle({ shows: 12 }),
  ],
});
