import { betsFor } from '../bets';
import type { Table } from '../Table';

interface BetProgress {
  readonly value: number;
  readonly size: number;
  readonly stickyIndexes?: readonly number[];
}

/** Tells how far the player has come at each of his bets. */
export function progressByBet(table: Table, progressAt: (betValue: number) => BetProgress) {
  const bets = new Set([...betsFor(table.player).map(({ value }) => value), table.seat.lineBet]);
  const values = [...bets].map((betValue) => ({ betValue, stickyIndexes: [], ...progressAt(betValue) }));
  return { triggerType: 'PROGRESS_BY_BET', values };
}
