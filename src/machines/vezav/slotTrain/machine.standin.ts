import { theme } from '#standin/art/themes';
import { featureBet } from '#standin/slots/rules/featureBet';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { trainPots, trainSocks } from '#standin/slots/rules/train';
import { slotGame } from '#standin/slots/slotGame';
import { wheelLevels } from '../slot248/machine.standin';

const fewestReels = 4;

export default slotGame({
  id: 929,
  name: 'Night Train',
  follows: 248,
  theme: theme('night', 'locomotive, station, ticket, mantelpiece clock, old key, hot beverage', {
    0: 'luggage',
    10: 'ferris wheel: WHEEL',
    11: 'luggage: BAG',
    12: 'luggage',
    13: 'star',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [
    featureBet({ factor: 1, reels: [0, 1, 2, 3] }, { factor: 2, reels: [0, 1, 2, 3, 4] }),
    freeSpins(1, { modeIds: [0, 1] }),
    trainSocks(
      'Three bags stay for re-spins. Then the train brings a prize for each, and for full reels one of the pots',
      fewestReels,
    ),
    wheelLevels,
    trainPots,
  ],
});
