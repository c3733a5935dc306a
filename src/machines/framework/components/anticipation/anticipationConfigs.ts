import { service } from '#core/di/service';
import { list, record } from '#core/records/fields';

/** It includes both bounds. */
export class IntRange {
  constructor(
    public from = 0,
    public to = 0,
  ) {}

  contains(value: number) {
    return value >= this.from && value <= this.to;
  }

  toList() {
    return Array.from({ length: this.to - this.from + 1 }, (_, index) => this.from + index);
  }
}

/** A reel within `reelIndexLimit` is anticipated when the reels before it show a count within `iconCountLimit`. */
export class IconLimitConfig {
  constructor(
    public iconCountLimit = record(IntRange),
    public reelIndexLimit = record(IntRange),
  ) {}
}

export interface ReelIndexesIconLimitConfig {
  readonly reelIndexes: readonly number[];
  readonly iconCountLimit: IntRange;
}

/** Times are milliseconds. An anticipated reel spins for `duration` longer, and at the usual speed if this has none. */
export class AnticipationSpinConfig {
  spinSpeed = 0;
  duration = 0;
  accelerationDuration = 0;
}
export type IAnticipationSpinConfig = AnticipationSpinConfig;
export const IAnticipationSpinConfig = service<IAnticipationSpinConfig>('IAnticipationSpinConfig');

/** The speed and times of reels that slow down for an icon that might still win. */
export class Slot268AnticipationSpinConfig implements IAnticipationSpinConfig {
  spinSpeed = 100;
  duration = 100;
  accelerationDuration = 1000;
}

/** By group of icons, the count that is one short of a win. */
export class AnticipationMaxIconConfig {
  anticipationMaxIconForWin = list(Number, [2]);
}
export type IAnticipationMaxIconConfig = AnticipationMaxIconConfig;
export const IAnticipationMaxIconConfig = service<IAnticipationMaxIconConfig>('IAnticipationMaxIconConfig');
