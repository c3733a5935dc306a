import { inject } from '#core/di/inject';

export class Slot317IconsConfig {
  readonly scatterIconId = 1;
  readonly regularIconsIds: readonly number[] = [2, 3, 4, 5, 6, 7, 8, 9];
  readonly stickyIconsIds: readonly number[] = [16, 17, 18, 19, 20, 21, 22, 23];
  /** The lowest jackpot first. */
  readonly stickyJackpotIconsIds: readonly number[] = [24, 25, 26];
  /** In the free cells of the re-spins. */
  readonly emptyIconId = 11;
}

export class Slot317Config {
  readonly icons = inject(Slot317IconsConfig);
}

export class Slot317StickyIconConfig {
  readonly stickyIconsByTag: ReadonlyMap<string, readonly number[]> = new Map([
    ['coins', [16, 17, 18, 19, 20, 21, 22, 23]],
    ['mini', [24]],
    ['minor', [25]],
    ['major', [26]],
  ]);
}

export class Slot317BonusReelConfig {
  readonly engineIndex: number = 2;
  /** So many sticky icons make the bonus reel spin. */
  readonly iconsToActivate = 8;
  readonly cashIconsIds: readonly number[] = [29, 30, 31];
  readonly multipliersByIcon: ReadonlyMap<number, number> = new Map([
    [27, 2],
    [28, 3],
  ]);
}

export const Slot317Conditions = {
  /** The re-spins are those of the sticky icons, and not the single one of held scatters. */
  IS_HOLD_AND_SPIN: 'IS_HOLD_AND_SPIN',
  IS_BONUS_REEL_ACTIVE: 'IS_BONUS_REEL_ACTIVE',
} as const;
