import type { TaskCompletionSource } from '#core/tasks/TaskCompletionSource';
import { RateStatus } from '#framework/util/LevelUpEventArgs';

/** A level-up on its way to the player. */
export class LevelUpRewardsInfo<Rewards = unknown, BoostInfo = unknown> {
  constructor(
    /** Completed by whoever has shown it. */
    readonly awaiter: TaskCompletionSource,
    readonly rewards: Rewards,
    readonly rateStatus = RateStatus.DontNeedToShow,
    readonly boostLevelUpInfo?: BoostInfo,
  ) {}
}
