import { int, map, record } from '#core/records/fields';

export const beeIcon = 12;
export const bonusIcon = 10;
export const slot343Jackpots = ['mini', 'minor', 'major'];
/** By the key that the player chooses, the bees that the honey bar takes. Each of them is worth one super free spin. */
export const progressSizes = [4, 6, 8] as const;

export class Slot343ModeIdConfig {
  superFreeSpinsModeId = int(1);
}

export class IBeeIconsConfig {
  beeIconId = int(beeIcon);
}

export class Slot343Config {
  modeIdConfig = record(Slot343ModeIdConfig, new Slot343ModeIdConfig());
  beeIcons = record(IBeeIconsConfig, new IBeeIconsConfig());
  /** By size key, the length of the bar. */
  progressSizes = map(Number, Number, new Map<number, number>(progressSizes.entries()));
}
