import { int, list, map, record } from '#core/records/fields';
import * as kit from '../../kit';

export class Slot286NudgingConfig {
  engineIndex = int();
}

export class Slot286CashIconsConfig {
  cashIcons = list(Number, []);
  /** By position in `cashIcons`, what an icon is worth in total bets. */
  multipliers = list(Number, []);
  /** By the index of each reel engine that has cash icons, its slot mode. */
  enginesMapping = map(Number, Number, new Map());
}

export class Slot286ExtraConfig {
  bannerId = 'extra_spins';
  counterId = 'extra_txt';
}

export class Slot286Config {
  nudging = record(Slot286NudgingConfig, new Slot286NudgingConfig());
  cashIcons = record(Slot286CashIconsConfig, new Slot286CashIconsConfig());
  switcher = record(kit.Slot286SwitcherConfig, new kit.Slot286SwitcherConfig());
  extra = record(Slot286ExtraConfig, new Slot286ExtraConfig());
}

/** These times are in milliseconds. */
export class Slot286FreeSpinsDelayConfig {
  /** The pause before the first free spin. */
  freeSpinDelay = int(300);
  /** The pause before the player can spin again. */
  regularDelay = int(350);
}
