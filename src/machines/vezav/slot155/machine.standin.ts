import { theme } from '#standin/art/themes';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { holdOnZones } from '#standin/slots/rules/holdOnZones';
import { middleScatters } from '#standin/slots/rules/middleScatters';
import { pooledJackpots } from '#standin/slots/rules/pooledJackpots';
import { type EngineDescription, slotGame } from '#standin/slots/slotGame';
import { slot155Icons } from './icons';
import { JACKPOT_STICKY_ICONS_IDS } from './Slot155Helper';

const { roses, petal } = slot155Icons;
const multipliers = [5, 20, 100];
const prices = [0.25, 0.5, 1, 2, ...multipliers];
const prizes = Object.fromEntries([...roses, ...JACKPOT_STICKY_ICONS_IDS].map((icon, index) => [icon, prices[index]!]));
/** What the re-spins let pass by. */
const passing = [roses[0], petal, petal, roses[1], petal, petal, roses[2], petal];

export default slotGame({
  id: 155,
  name: 'Rose Gold',
  theme: theme('red', 'rose, love letter, ring, violin, wine glass, chocolate bar', {
    [petal]: 'cherry blossom',
    ...Object.fromEntries(roses.map((icon) => [icon, 'rose'])),
    [JACKPOT_STICKY_ICONS_IDS[0]]: 'tulip: MINOR',
    [JACKPOT_STICKY_ICONS_IDS[1]]: 'bouquet: MAJOR',
    [JACKPOT_STICKY_ICONS_IDS[2]]: 'crown: GRAND',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  engines: [{}, ...Array<EngineDescription>(3).fill({ rowCount: 1, icons: passing }), {}],
  rules: [
    middleScatters(1),
    freeSpins(1),
    holdOnZones(
      prizes,
      [1, 2, 3].map((engine) => ({ engine, cells: 5, factor: 2 })),
    ),
    { name: 'goldenLines', says: 'A full row turns to gold, and its roses pay twice', shows: 17 },
    pooledJackpots({
      multipliers,
      icons: JACKPOT_STICKY_ICONS_IDS,
      plainIcon: roses[0],
      says: 'Flowers with a name that stay win their jackpot',
    }),
  ],
});
