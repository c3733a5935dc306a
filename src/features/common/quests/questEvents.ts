import type { SkuReward } from '#framework/api/rewards/SkuReward';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { Challenges2MilestoneRewardsModel, QuestModel } from './questModels';

abstract class QuestEventBase {
  constructor(readonly quest: QuestModel) {}
}
export class Challenges2QuestProgressUpdatedEvent extends QuestEventBase {}
export class Challenges2QuestStateUpdatedEvent extends QuestEventBase {}
export class Challenges2ActiveQuestSwappedEvent extends QuestEventBase {}

/** The list of the quest's kind has changed; without a quest, all lists have. */
export class Challenges2QuestsUpdatedEvent {
  constructor(
    readonly quest?: QuestModel,
    readonly questsRegenerated = false,
    readonly skipToaster = false,
  ) {}
}
export class ProbabilityQuestFailedEvent {
  constructor(
    readonly quest: QuestModel,
    readonly skipToaster = false,
  ) {}
}
/** The server has paid a quest without being asked. */
export class Challenges2AutoClaimEvent {
  constructor(
    readonly quest: QuestModel,
    readonly nextQuest: QuestModel | undefined,
    readonly rewards: SkuRewards,
  ) {}
}
export class Challenges2SpecialStateUpdateEvent {
  constructor(readonly specialExists: boolean) {}
}
export class Challenges2AllCollectedEvent {}
export class Challenges2TimerExpiredEvent {}
export class ChaseTimerExpiredEvent {}

export class Challenges2BarRegeneratedEvent {}
export class QuestCenterProgressReceivedEvent {
  constructor(
    readonly currentBarProgress = 0,
    readonly isBarCompleted = false,
  ) {}
}
export class Challenges2ShowMilestonePopupEvent {
  constructor(readonly rewards: readonly Challenges2MilestoneRewardsModel[]) {}
}
export class Challenges2AllMilestonePopupsClosedEvent {
  constructor(readonly primeRewards: readonly SkuRewards[]) {}
}
export class Challenges2FinalMilestonePopupClosedEvent {}
export class Challenges2NotifyBarResetPopupClosedEvent {}
export class Challenges2CloseMainPageEventWithException {
  constructor(
    readonly exception: unknown,
    readonly customErrorMessage: string,
  ) {}
}
/** The player has gone through the last step of the walkthrough. */
export class Challenges2FinalRewardClaimedEvent {}
export class SwapPassPurchaseSuccessfulEvent {}
export class StarsMultiplierReceivedEvent {
  constructor(
    readonly multiplier: number,
    readonly leftTime: number | undefined,
  ) {}
}

export class ChallengeCompleteEvent {
  constructor(
    readonly challengeId = 0,
    readonly completedMissions = 0,
    /** They are paid already. */
    readonly rewards: readonly SkuReward[] = [],
  ) {}

  /** The prize is noted under it until the player has seen it. */
  get prizeId() {
    return `challenge ${this.challengeId}`;
  }
}
export class ChallengeMissionCompleteEvent {
  constructor(
    readonly challengeId = 0,
    readonly missionId = 0,
    readonly completedMissions = 0,
    readonly missionsTypeId = 0,
  ) {}
}
