import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { socialJackpot } from '#standin/slots/rules/socialJackpot';
import { slotGame } from '#standin/slots/slotGame';
import { chestIcon, giantMode } from './Slot363Config';

/** In each free spin one symbol fills the three reels in the middle. */
const giants: Rule = {
  name: 'giants',
  says: 'In free spins one giant symbol fills the three reels in the middle',
  land(spin) {
    if (spin.kind !== 'free') return;
    const icon = spin.random.pick(spin.game.icons);
    for (const cell of [1, 2, 3].flatMap((reel) => spin.cellsOn(reel))) spin.setIcon(cell, icon);
  },
};

export default slotGame({
  id: 363,
  name: 'Mammoth Valley',
  theme: theme('blue', 'mammoth, feather, dodo, bone, axe, mountain', { [chestIcon]: 'treasure chest: JACKPOT' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [
    freeSpins(1, { count: 5, reTriggers: false, modeIds: [giantMode] }),
    giants,
    jackpots({ icon: chestIcon, every: 35, multipliers: [4, 10, 40] }),
    socialJackpot({ every: 60 }),
  ],
});
