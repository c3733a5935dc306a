import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { stickyWilds } from '#standin/slots/rules/movingIcons';
import { addProgressiveState } from '#standin/slots/rules/progress';
import { slotGame } from '#standin/slots/slotGame';
import { CheckpointWinTypes } from '../../framework/components/progress/ProgressiveStateExtensions';

const jackpotIcon = 10;
const jackpotMultiplier = 15;
/** The part of a bet that goes to the pool. */
const growth = 0.01;
const every = 45;

/** Three volcanoes win the pot: a multiple of the bet, and all that has gone to its pool. */
const jackpot: Rule = {
  name: 'jackpot',
  every,
  trigger: { icon: jackpotIcon, count: 3 },
  share: jackpotMultiplier / every + growth,
  says: 'Three win the volcano jackpot, which grows with every spin',
  custom: { jackpotMultiplier },
  settle(spin, isDue) {
    const pool = spin.state(jackpot, () => ({ coins: 0 }));
    if (spin.kind === 'paid') pool.coins += growth * spin.totalBet;
    const { COLLECT_TOTAL_BET_MULTIPLIER_PRIZE: winType } = CheckpointWinTypes;
    addProgressiveState(spin, {
      id: 0,
      currentProgress: Number(isDue),
      progressiveSize: 1,
      coinsPrizePool: Math.round(pool.coins),
      checkpoints: [{ winType, value: String(jackpotMultiplier) }],
    });
    if (!isDue) return;
    spin.jackpotWin = Math.round(pool.coins) + jackpotMultiplier * spin.totalBet;
    spin.addWin(spin.jackpotWin, spin.cellsOf(jackpotIcon));
    pool.coins = 0;
  },
};

export default slotGame({
  id: 175,
  name: 'Volcano',
  theme: theme('orange', 'volcano, palm tree, moai, parrot, hibiscus, pineapple', { [jackpotIcon]: 'fire: JACKPOT' }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  rules: [freeSpins(1), stickyWilds(), jackpot],
});
