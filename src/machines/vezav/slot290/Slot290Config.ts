import { int, list, map } from '#core/records/fields';
import type * as kit from '../../kit';

/** The icons of the machine beside the usual ones. */
export const slot290Icons = {
  empty: 12,
  /** Each is worth more than the one before it, and the last one can't be raised any further. */
  cash: [16, 17, 18, 19, 27],
  features: [23, 24, 25, 26],
} as const;
export const slot290Jackpots = ['mini', 'minor', 'major'] as const;
/** The board of the re-spins at its largest. */
export const boardLines = 5;
export const boardReels = 5;

export type ReSpinFeature = 'Payouts' | 'JackpotWheelBonus' | 'ExpandSlot' | 'UpgradeIcons';
const features: [number, string][] = [
  [23, 'Payouts'],
  [24, 'JackpotWheelBonus'],
  [25, 'ExpandSlot'],
  [26, 'UpgradeIcons'],
];

export class Slot290ReSpinFeatureConfig {
  /** Keyed by icon id. */
  featureIconMapping = map(Number, String, new Map(features));
}
export class Slot290CashIconConfig {
  lastCashIconId = int(27);
}
/** How far the board is open in each of its modes. */
export class Slot290FeatureConfig {
  slotExpansionModeToLineCountMapping = map(Number, Number, new Map<number, number>());
  /** Added to the y of a cell it gives the number of its line, from 1 on. */
  lineCountPositionOffset = int();
}
export class Slot290SlotHolder {
  expansionMode = 0;
}

export class Slot290AnticipationSpinConfig implements kit.IAnticipationSpinConfig {
  spinSpeed = 20;
  duration = 500;
  accelerationDuration = 1200;
}

export class FakeReelsLevelConfig {
  level = int();
  /** One strip for each reel. */
  fakeReels = list(list.of(int), []);
}
export class Slot290FakeReelsConfig {
  emptyIcon = int(slot290Icons.empty);
  fakeReelsConfigs = list(FakeReelsLevelConfig, []);
}

/** The reels of a mode, and what the frame of the board shows in it. */
export class Slot290GameModeDescriptor {
  constructor(
    readonly gameMode = 0,
    readonly engineIndexes: readonly number[] = [],
    readonly activeState = '',
    readonly inactiveState = '',
  ) {}
}
export const regularMode = new Slot290GameModeDescriptor(0, [0], 'default', 'default');
/** Each line of the board has an engine of its own. */
export const boardMode = new Slot290GameModeDescriptor(
  1,
  Array.from({ length: boardLines }, (_, line) => line + 1),
  'open',
  'default',
);

/** In free spins each of these icons adds as many spins as `count` says. */
export const freeSpinsIcon = { id: 11, count: 5 } as const;
