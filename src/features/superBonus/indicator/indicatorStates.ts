import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SuperBonusTutorialType } from '../superBonusModels';

export enum WheelDockingState {
  Hidden,
  Docked,
  Undocked,
}
export enum WheelSpinningState {
  NoSpin,
  SpinOnce,
  SpinAlways,
}

export abstract class IndicatorState {
  readonly priority: number = 1;
  readonly overrideExistingPriority: boolean = true;

  replaces(waiting: IndicatorState | undefined) {
    return (
      !waiting ||
      this.priority > waiting.priority ||
      (this.priority === waiting.priority && this.overrideExistingPriority)
    );
  }
}
export class CountingState extends IndicatorState {
  constructor(
    readonly current = 0,
    readonly target = 0,
  ) {
    super();
  }
}
export class CooldownState extends IndicatorState {
  constructor(readonly cooldown = 0) {
    super();
  }
}
export class ExpressCooldownState extends IndicatorState {
  constructor(
    readonly expressCooldown: number,
    readonly expressEndDate: Date,
  ) {
    super();
  }
}
export class ExtraRewardState extends IndicatorState {
  override readonly priority = 3;
  override readonly overrideExistingPriority = false;
}

export class SuperBonusCooldownUpdatedEvent {
  constructor(
    readonly extraReward: boolean,
    readonly refreshCooldownMilestones: boolean,
    readonly cooldown: number,
    readonly expressBonusEndDate: Date,
  ) {}
}
export class SuperBonusSpinCountUpdatedEvent {
  constructor(
    readonly minBet: number,
    readonly extraReward: boolean,
    readonly current: number,
    readonly target: number,
  ) {}
}
export class SuperBonusTutorialStepEvent {
  constructor(
    readonly token: CancellationToken,
    readonly step = 0,
    readonly type = SuperBonusTutorialType.None,
  ) {}
}
export class SuperBonusTutorialStepDoneEvent {
  constructor(
    readonly step = 0,
    readonly type = SuperBonusTutorialType.None,
  ) {}
}
