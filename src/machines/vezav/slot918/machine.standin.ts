import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { substituteIcons } from '#standin/slots/rules/movingIcons';
import { randomFeatures } from '#standin/slots/rules/randomFeatures';
import { slotGame } from '#standin/slots/slotGame';

export default slotGame({
  id: 918,
  isDemo: true,
  name: 'Lucky Chips',
  theme: theme('pink', 'game die, slot machine, joker, crown, money bag, heart suit', {
    10: 'trophy: JACKPOT',
    11: 'bullseye: CHIP',
    14: 'wrapped gift',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [
    freeSpins(1),
    jackpots({ icon: 10, multipliers: [4, 10, 20, 50, 100], progressiveIds: [0, 1, 2, 3, 4] }),
    randomFeatures(11),
    substituteIcons(14, 2),
  ],
});
