import { SECOND } from '#core/dates';
import type { Rule } from '../Rule';
import type { Table } from '../Table';

export interface EnabledPeriodRule extends Rule {
  /** It is 0 when the feature is over, until the player opens the machine again. */
  secondsLeft(table: Table): number;
}

const triggerType = 'XML_ENABLED_PERIOD';

/** Keeps a feature of limited time, such as the puzzle, enabled: each answer tells the seconds that are left. */
export function enabledPeriod(seconds = 3 * 3600): EnabledPeriodRule {
  const stateOf = (table: Table) => table.state(rule, () => ({ endsAt: table.player.now + seconds * SECOND }));
  const rule: EnabledPeriodRule = {
    name: 'enabledPeriod',
    secondsLeft: (table) => Math.max(0, Math.ceil((stateOf(table).endsAt - table.player.now) / SECOND)),
    start(table) {
      if (!rule.secondsLeft(table)) stateOf(table).endsAt = table.player.now + seconds * SECOND;
      // The machine opens with the last spin, which tells what was left then.
      for (const feature of table.seat.last?.features ?? []) {
        if (feature.triggerType === triggerType) feature.values = [rule.secondsLeft(table)];
      }
    },
    settle: (spin) => spin.addFeature(triggerType, rule.secondsLeft(spin)),
  };
  return rule;
}
