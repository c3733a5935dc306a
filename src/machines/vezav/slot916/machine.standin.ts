import { theme } from '#standin/art/themes';
import { game290 } from '#standin/slots/externalBonus/wheelGames';
import type { Rule } from '#standin/slots/Rule';
import { averageBet, payByAverageBet, resetAverageBet } from '#standin/slots/rules/averageBet';
import { externalBonus } from '#standin/slots/rules/externalBonus';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { stickyWilds, substituteIcons } from '#standin/slots/rules/movingIcons';
import { slotGame } from '#standin/slots/slotGame';

const scatter = 1;
const wild = 2;
const joker = 14;

/** Free spins pay by the average of the bets that have led to them. */
const averagedFreeSpins: Rule = {
  name: 'averagedFreeSpins',
  land(spin) {
    if (spin.kind === 'paid' && spin.last.currentFreeSpins) resetAverageBet(spin);
  },
  settle(spin) {
    const { kind, result } = spin;
    result.increasingFreeSpinMultiplier = Number(result.freeSpins > 0);
    if (kind === 'free') payByAverageBet(spin);
  },
};

export default slotGame({
  id: 916,
  isDemo: true,
  name: 'Magic Works',
  theme: theme('violet', 'alembic, magic wand, crystal ball, rabbit face, top hat, dove', {
    10: 'wrapped gift: BONUS',
    14: 'joker',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild,
  rules: [
    freeSpins(scatter, { multiplier: 2 }),
    averagedFreeSpins,
    averageBet,
    stickyWilds(),
    substituteIcons(joker, wild),
    externalBonus([game290], { icon: 10, every: 25 }),
  ],
});
