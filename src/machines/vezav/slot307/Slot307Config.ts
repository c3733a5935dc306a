import { int, list, record } from '#core/records/fields';
import type * as kit from '../../kit';

export const coalIcon = 12;
export const jackpotNames = ['mini', 'minor', 'major', 'grand'];

/** By the id of their mode, by how much free spins multiply the cash icons. The last mode is that of the full boiler. */
export const cashFactors = [1, 2, 4, 6, 4] as const;
export const boilerMode = cashFactors.length - 1;

export class Slot307CashIconsConfig implements kit.ICashIconsMultipliersConfig {
  cashIcons = list(Number, []);
  /** By position in `cashIcons`, what an icon is worth in bets on one line. */
  multipliers = list(Number, []);
}

export class Slot307Config {
  cashIcons = record(Slot307CashIconsConfig, new Slot307CashIconsConfig());
}

export class Slot307AverageBetMultiplierConfig {
  /** The total bet as a multiple of the average bet, which is that on one line. */
  multiplierAverageBet = int(200);
}

export class Slot307JackpotPopupConfig {
  /** The pots that darken while another one is paid. */
  dimmedJackpotStates = list(Number, [0, 1, 2, 3, 4]);
  /** How many milliseconds the whole amount stays. */
  popupCloseDelay = int(2000);
}

export class Slot307ProgressConfig {
  /** The id of the machine's progressive state. */
  progressId = int(5);
  /** In milliseconds. */
  smoothAnimDuration = int(1000);
}

export class Slot307FreeSpinsIndicatorConfig {
  /** By the id of a mode of free spins, what the indicator shows. */
  readonly freeSpinModeIdIndicatorStateMapping: ReadonlyMap<number, Slot307IndicatorState> = new Map(
    (['mini', 'minor', 'major', 'grand', 'super'] as const).entries(),
  );
}
export type Slot307IndicatorState = 'mini' | 'minor' | 'major' | 'grand' | 'super';
