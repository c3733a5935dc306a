import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 944,
  name: 'Snail Mail',
  theme: theme('teal', 'snail, postbox, love letter, newspaper, leafy green, mushroom', { 10: 'envelope: JACKPOT' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), jackpots({ icon: 10, every: 30 })],
});
