import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { freeSpins } from '#standin/slots/rules/freeSpins';
import { jackpots } from '#standin/slots/rules/jackpots';
import { slotGame } from '#standin/slots/slotGame';

/** With each free spin, one more pay line pays twice. */
const doubleLines: Rule = {
  name: 'doubleLines',
  says: 'In free spins, each spin makes one more line pay twice',
  shows: 1,
  settle(spin) {
    const { kind, result } = spin;
    if (kind !== 'free') return;
    for (const line of result.winLines) {
      if (!line.lineIndex || line.lineIndex > result.currentFreeSpins) continue;
      spin.addWin(line.winAmount);
      line.winAmount *= 2;
    }
    spin.addFeature('COUNT', { count: Math.min(spin.game.lineCount, result.currentFreeSpins + 1) });
  },
};

export default slotGame({
  id: 932,
  name: 'Crab Cove',
  theme: theme('red', 'crab, anchor, shrimp, lobster, coral, beach with umbrella', { 13: 'spiral shell: JACKPOT' }),
  custom: { lightingAnimationDelay: 250 },
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  playsAllLines: true,
  rules: [
    freeSpins(1, { every: 25, count: 8, reTriggers: false }),
    doubleLines,
    jackpots({ icon: 13, every: 45, multipliers: [5, 20, 80] }),
  ],
});
