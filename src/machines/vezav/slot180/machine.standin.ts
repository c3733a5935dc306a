import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { randomFeatures } from '#standin/slots/rules/randomFeatures';
import { slotGame } from '#standin/slots/slotGame';

const jackpotIcon = 10;
const pinsIcon = 11;

export default slotGame({
  id: 180,
  name: 'Ten Pin Party',
  theme: theme('red', 'bowling, sports medal, hamburger, french fries, cup with straw, t shirt', {
    [jackpotIcon]: 'trophy: JACKPOT',
    [pinsIcon]: 'bullseye: STRIKE',
    58: 'collision: WILD',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [
    freeSpins(1),
    jackpots({ icon: jackpotIcon, multipliers: [4, 10, 20, 50, 100], progressiveIds: [0, 1, 2, 3, 4] }),
    { ...randomFeatures(pinsIcon), says: 'A ball rolls onto the pins, and the strike pays up to 5 times your bet' },
  ],
});
