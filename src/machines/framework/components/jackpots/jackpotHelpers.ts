import { service } from '#core/di/service';
import type { ReelIcons } from '../../core/answers/iconMatrices';

/** The jackpot rules of one machine. */
export interface IJackpotHelper {
  readonly jackpotsCount: number;
  /** The id of the progressive state of the first jackpot. */
  readonly jackpotProgressiveStateStartId: number;
  isJackpotActive(freeSpinModeId: number): boolean;
  isJackpotIcon(iconId: number): boolean;
  isJackpotIconOnReel(reels: ReelIcons, reelIndex: number): boolean;
  isJackpotIconOnLastReel(reels: ReelIcons): boolean;
}
export const IJackpotHelper = service<IJackpotHelper>('IJackpotHelper');

export interface IJackpotHelperConfig {
  readonly delayAfterShowPopup: number;
}
export const IJackpotHelperConfig = service<IJackpotHelperConfig>('IJackpotHelperConfig');

export abstract class BaseJackpotHelper implements IJackpotHelper {
  abstract readonly jackpotsCount: number;
  readonly jackpotProgressiveStateStartId: number = 1;

  abstract isJackpotIcon(iconId: number): boolean;

  isJackpotActive(_freeSpinModeId: number) {
    return true;
  }

  isJackpotIconOnReel(reels: ReelIcons, reelIndex: number) {
    return reels[reelIndex]?.some((icon) => this.isJackpotIcon(icon)) ?? false;
  }

  isJackpotIconOnLastReel(reels: ReelIcons) {
    return this.isJackpotIconOnReel(reels, reels.length - 1);
  }
}

export class SingleIconJackpotHelper extends BaseJackpotHelper {
  readonly jackpotsCount = 5;
  readonly jackpotIconId = 13;

  constructor(private readonly collectableModeIds: readonly number[] = []) {
    super();
  }

  isJackpotIcon(iconId: number) {
    return iconId === this.jackpotIconId;
  }

  override isJackpotActive(freeSpinModeId: number) {
    return !this.collectableModeIds.includes(freeSpinModeId);
  }
}

export class MultiIconJackpotHelper extends BaseJackpotHelper {
  constructor(
    readonly jackpotsCount: number,
    readonly jackpotIconIds: readonly number[],
  ) {
    super();
  }

  isJackpotIcon(iconId: number) {
    return this.jackpotIconIds.includes(iconId);
  }
}

export class RegularModeJackpotHelper extends MultiIconJackpotHelper {
  constructor(
    jackpotsCount: number,
    jackpotIconIds: readonly number[],
    private readonly noFreeSpinsModeId = 0,
  ) {
    super(jackpotsCount, jackpotIconIds);
  }

  override isJackpotActive(freeSpinModeId: number) {
    return freeSpinModeId === this.noFreeSpinsModeId;
  }
}

export class ThreeJackpotsHelper extends MultiIconJackpotHelper {
  constructor(jackpotIconIds: readonly number[]) {
    super(3, jackpotIconIds);
  }
}
