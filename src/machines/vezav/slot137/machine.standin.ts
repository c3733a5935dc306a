import { theme } from '#standin/art/themes';
import { holdAndSpin } from '#standin/slots/rules/cashIcons';
import { denominations, reachesDenomination } from '#standin/slots/rules/denominations';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { pooledJackpots } from '#standin/slots/rules/pooledJackpots';
import { slotGame } from '#standin/slots/slotGame';
import { slot137Icons } from './icons';

const { coins, jackpots, empty, frame } = slot137Icons;
const multipliers = [4, 10, 25, 100];
const prices = [0.25, 0.5, 1, 2, ...multipliers];
const prizes = Object.fromEntries([...coins, ...jackpots].map((icon, index) => [icon, prices[index]!]));
const mega = multipliers.length - 1;

export default slotGame({
  id: 137,
  name: 'Coin Harbor',
  theme: theme('blue', 'sailboat, anchor, coin, compass, lobster, ring buoy', {
    [empty]: 'water wave',
    [frame]: 'coin',
    ...Object.fromEntries(coins.map((icon) => [icon, 'coin'])),
    [jackpots[0]]: 'bell: MINI',
    [jackpots[1]]: 'trident emblem: MINOR',
    [jackpots[2]]: 'treasure chest: MAJOR',
    [jackpots[3]]: 'crown: MEGA',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  engines: [{}, ...Array(3).fill({ rowCount: 1, icons: [16, empty, empty, 17, empty, empty, 18, empty] }), {}],
  custom: { staticJackpotsCount: 2, respinCounterUpdateDelay: 400 },
  rules: [
    freeSpins(1),
    holdAndSpin(prizes, { every: 25, empty }),
    pooledJackpots({
      multipliers,
      withoutPool: 2,
      icons: jackpots,
      plainIcon: coins[0],
      playsFor: (spin, id) => id < mega || reachesDenomination(spin, 1, 2),
      says: 'Golden symbols that stay win their jackpot. The mega one needs a higher bet',
    }),
    denominations(2),
  ],
});
