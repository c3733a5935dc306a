import type { Rule } from '../Rule';
import type { Spin, Table } from '../Table';

const sumsOf = (table: Table) => table.state(averageBet, () => ({ bets: 0, spins: 0 }));

/** Tells with each spin the average bet on a line since `resetAverageBet`, by which collected prizes are paid. */
export const averageBet: Rule = {
  name: 'averageBet',
  land(spin) {
    const sums = sumsOf(spin);
    if (spin.kind === 'paid') Object.assign(sums, { bets: sums.bets + spin.totalBet, spins: sums.spins + 1 });
    const averageBet = averageBetOf(spin) / spin.seat.lineCount;
    spin.result.averageBet = averageBet;
    spin.addFeature('AVERAGE_BET', { averageBet });
  },
};

/** Over all lines that are played. */
export function averageBetOf(table: Table) {
  const { bets, spins } = sumsOf(table);
  return spins ? Math.round(bets / spins) : table.totalBet;
}
export function resetAverageBet(table: Table) {
  Object.assign(sumsOf(table), { bets: 0, spins: 0 });
}
/** Pays the lines of a free spin by that average, in place of the player's own bet. */
export function payByAverageBet(spin: Spin) {
  for (const line of spin.result.winLines) {
    const won = Math.round((line.winAmount * averageBetOf(spin)) / spin.totalBet);
    spin.addWin(won - line.winAmount);
    line.winAmount = won;
  }
}
