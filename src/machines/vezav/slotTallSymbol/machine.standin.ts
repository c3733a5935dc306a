import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { socialJackpot } from '#standin/slots/rules/socialJackpot';
import { slotGame } from '#standin/slots/slotGame';

const jackpotIcon = 10;
const jackpot = socialJackpot();

export default slotGame({
  id: 923,
  name: 'City Lights',
  theme: theme('night', 'statue of liberty, night with stars, tokyo tower, ferris wheel, taxi, hot dog', {
    [jackpotIcon]: 'trophy: JACKPOT',
  }),
  rowCount: 4,
  lineCount: 30,
  icons: [14, 15, 4, 5, 6, 7, 8, 9],
  wild: 2,
  heights: { 14: 4, 15: 4 },
  rules: [
    freeSpins(1),
    {
      ...jackpot,
      trigger: { icon: jackpotIcon, count: 3 },
      says: 'Three win a share of the jackpot that all players fill',
      settle(spin, isDue) {
        jackpot.settle!(spin, isDue);
        // The jackpot has paid already: this line only lights the trophies that have won it.
        if (isDue) spin.addWin(0, spin.cellsOf(jackpotIcon));
      },
    },
  ],
});
