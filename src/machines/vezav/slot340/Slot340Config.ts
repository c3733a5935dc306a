export class Slot340IconsConfig {
  readonly wildIconId = 2;
  readonly wildX2IconId = 11;
  readonly wildX3IconId = 12;
  /** They pay on lines, and then show what their line has won. */
  readonly chipIcons = [17];
  /** It lands while the frenzy lasts, and pays at once. */
  readonly frenzyIcon = 13;
}
export class Slot340DynamicCashIconConfig {
  /** Each shows a value of its own. */
  readonly dynamicIconIds = Array.from({ length: 15 }, (_, index) => 80 + index);
}
export class DefaultFrenzyConfig {
  readonly slotModeId = 1;
}
export class Slot340FrenzyCountdownConfig {
  readonly countdownTimerFormat = '{0:00}:{1:00}';
}
export class Slot340FrenzyBackgroundConfig {
  readonly backgroundHolder = 'background';
}

/** The value of the feature "FRENZY". */
export interface FrenzyFeature {
  readonly slotModeId: number;
  /** In milliseconds. */
  readonly timeLeft: number;
}
