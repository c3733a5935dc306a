import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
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

export class NullSlotActionsHelper extends NoReelsMovingHook {}
