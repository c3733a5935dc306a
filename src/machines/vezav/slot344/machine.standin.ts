import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { slotGame } from '#standin/slots/slotGame';
import { coinGame, coinPrizes, coinSymbols, payingCoins } from '../slot307/machine.standin';

const count = 8;
const every = 30;
/** Free spins of this mode double the coins. */
const modeId = 1;

export default slotGame({
  ...coinGame,
  id: 344,
  name: 'Sleepy Sloth',
  theme: theme('teal', 'sloth, palm tree, tropical drink, mango, hibiscus, butterfly', coinSymbols),
  custom: { ...coinGame.custom, landingIcons: { Scatter: [1], CashIcons: [16, 17, 18, 19] } },
  rules: [
    freeSpins(1, { count, every, reTriggers: false, modeIds: [modeId] }),
    ...coinPrizes,
    payingCoins([{ freeSpins: count, modeId, every }]),
  ],
});
