import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { multiplyLines } from '#standin/slots/rules/factorWilds';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { scatterGame } from '#standin/slots/rules/scatterGame';
import { slotGame } from '#standin/slots/slotGame';
import { scatterKinds, Slot148Constants } from './Slot148Constants';

const { RANDOM_WILD_ICON_IDS, MULTIPLIERS_WILD_ICON_IDS, SERVER_FAKE_ICONS } = Slot148Constants;
const { MULTIPLIERS_FREE_SPINS_MODE, MULTIPLIERS_REEL } = Slot148Constants;
const factors = {
  [MULTIPLIERS_WILD_ICON_IDS[0]]: 2,
  [MULTIPLIERS_WILD_ICON_IDS[1]]: 3,
  [MULTIPLIERS_WILD_ICON_IDS[2]]: 5,
};

/** Cells turn wild when the reels stand. */
const randomWilds: Rule = {
  name: 'randomWilds',
  every: 12,
  says: 'Now and then the carnival brings up to six wilds when the reels stand',
  shows: 2,
  land(spin, isDue) {
    if (!isDue) return;
    for (const cell of drawPlainCells(spin, spin.random.nextInRange(4, 7))) {
      spin.setIcon(cell, SERVER_FAKE_ICONS[0]);
      spin.changeAfterStop(cell, RANDOM_WILD_ICON_IDS[cell % spin.game.reelCount]!);
    }
  },
};

/** One reel is wild, and multiplies the lines that run through it. */
const multiplierReel: Rule = {
  name: 'multiplierReel',
  says: 'Wild free spins have a wild middle reel, which pays 2, 3 or 5 times',
  shows: 2,
  land(spin) {
    if (spin.kind !== 'free' || spin.result.freeSpinModeId !== MULTIPLIERS_FREE_SPINS_MODE) return;
    const wild = spin.random.pick(MULTIPLIERS_WILD_ICON_IDS);
    for (const cell of spin.cellsOn(MULTIPLIERS_REEL - 1)) spin.setIcon(cell, wild);
  },
  settle: (spin) => multiplyLines(spin, factors),
};

const offers = scatterKinds.map((kind) => ({
  freeSpins: kind.freeSpins,
  modeId: 'hasMultipliers' in kind ? MULTIPLIERS_FREE_SPINS_MODE : 1,
}));

export default slotGame({
  id: 148,
  name: 'Carnival Wheel',
  theme: theme('pink', 'ferris wheel, circus tent, balloon, carousel horse, clown face, admission tickets', {
    21: 'ferris wheel: x2 WILD',
    22: 'ferris wheel: x3 WILD',
    23: 'ferris wheel: x5 WILD',
    31: 'circus tent: 6 SPINS',
    32: 'circus tent: 8 SPINS',
    33: 'circus tent: 10 SPINS',
    34: 'circus tent: 12 SPINS',
    35: 'ferris wheel: WILD SPINS',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9, 10, 11, 12],
  wild: 2,
  wilds: [...RANDOM_WILD_ICON_IDS, ...MULTIPLIERS_WILD_ICON_IDS],
  rules: [
    Object.assign(scatterGame(1, offers), { says: 'Three pay twice your bet, and turn a wheel of 6 to 12 free spins' }),
    randomWilds,
    multiplierReel,
  ],
});
