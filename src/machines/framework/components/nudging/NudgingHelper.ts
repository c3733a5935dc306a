import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { InvalidOperationException } from '#core/errors';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { NoReelsMovingHook } from '../../reels/nudging/reelsMovingHooks';

export interface INudgingIconEnumerator {
  setNudgingActive(reel: number, isActive: boolean): void;
}

/** Says what the nudging works on. This one serves a main engine whose enumerator need not know of nudges. */
export class NudgingHelperBase {
  reelEngine!: IReelEngine;
  iconEnumerator: INudgingIconEnumerator | undefined;
  protected readonly environment = inject(MachineEnvironment);

  initReelEngine() {
    this.reelEngine = this.environment.reelEngine;
  }

  initIconEnumerator() {}
}
export type INudgingHelper = NudgingHelperBase;
export const INudgingHelper = service<INudgingHelper>('INudgingHelper');

export class NudgingHelper extends NudgingHelperBase {
  override initIconEnumerator() {
    const { iconEnumerator } = this.reelEngine;
    if (!('setNudgingActive' in iconEnumerator)) {
      throw new InvalidOperationException(`${iconEnumerator.constructor.name} is no enumerator for nudging`);
    }
    this.iconEnumerator = iconEnumerator as INudgingIconEnumerator;
  }
}

export class NullSlotActionsHelper extends NoReelsMovingHook {}
