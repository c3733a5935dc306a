import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { puzzle } from '#standin/slots/rules/puzzle';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 919,
  isDemo: true,
  name: 'Puzzle Party',
  theme: theme('green', 'teddy bear, party popper, kite, violin, nesting dolls, balloon', {
    10: 'trophy: JACKPOT',
    12: 'puzzle piece',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  custom: { jackpotShiftDuration: 250 },
  rules: [freeSpins(1), jackpots({ icon: 10 }), ...puzzle({ shows: 12 })],
});
