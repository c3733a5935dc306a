import { betsFor } from '../bets';
import type { Rule } from '../Rule';
import type { Table } from '../Table';

/** Divides the offered bets into denominations. The feature lists the id of the lowest bet of each. */
export function denominations(count: number): Rule {
  const featureOf = ({ player }: Table) => {
    const bets = betsFor(player);
    const values = Array.from({ length: count }, (_, index) => bets[Math.floor((index * bets.length) / count)]!.id);
    return { triggerType: 'DENOMINATION', values };
  };
  return {
    name: 'denominations',
    start: (table, answer) => void (answer.features = [...((answer.features as unknown[]) ?? []), featureOf(table)]),
    settle: (spin) => void spin.result.features.push(featureOf(spin)),
  };
}

/** Whether the last paid bet belongs to this denomination or to one above it. They count from 0. */
export const reachesDenomination = ({ seat, player }: Table, index: number, count: number) =>
  seat.betId >= betsFor(player)[Math.floor((index * betsFor(player).length) / count)]!.id;
