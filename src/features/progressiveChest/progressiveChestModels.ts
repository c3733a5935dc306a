import { StageParams } from '#app/stages/params/StageParams';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import {
  ProgressiveChestStatuses,
  type ProgressiveChestConfigResponse,
  type ProgressiveChestMilestone,
} from '#framework/api/album/ProgressiveChestApi';

export const ProgressiveChestConstants = {
  ...ProgressiveChestStatuses,
  COMPLETED_PROGRESS_BAR_VALUE: 1,
  /** The progress at which a chest is full. */
  TARGET: 100,
  VELOCITY_METER_TIMER_DURATION: 3000,
  /** The bets of a machine lie close together at the low end. */
  VELOCITY_METER_PERCENTAGES: [2, 10, 40],
} as const;

/** The bets from which on the spins fill a chest faster. The last one is the highest bet. */
export const velocityBetRanges = (minBet: number, maxBet: number): number[] => [
  ...ProgressiveChestConstants.VELOCITY_METER_PERCENTAGES.map((share) => minBet + ((maxBet - minBet) * share) / 100),
  maxBet,
];

/** The better the cards of a chest, the better it looks: the frame of its picture. */
export const chestFrameOf = (rareness: number) => MathHelper.clamp(Math.trunc(rareness) - 2, 0, 3);

export class ProgressiveChestServiceException extends Error {}

export class ProgressiveChestConfigModel {
  constructor(
    private readonly response: ProgressiveChestConfigResponse,
    readonly isGoalAchieved = false,
  ) {}

  get unifiedMilestones() {
    const { milestones, promoMilestone } = this.response;
    return promoMilestone?.milestone ? [...milestones, promoMilestone.milestone] : milestones;
  }

  isPromoMilestone(milestone: ProgressiveChestMilestone) {
    return milestone === this.response.promoMilestone?.milestone;
  }
}

export class ProgressiveChestMapStageParams extends StageParams {
  readonly timeRemaining: number;

  constructor(
    readonly configModel: ProgressiveChestConfigModel,
    readonly endDate: Date,
  ) {
    super();
    this.timeRemaining = endDate.getTime() - Date.now();
  }
}

export class ProgressiveChestUserStateMessageReceivedEvent {
  constructor(readonly configModel: ProgressiveChestConfigResponse) {}
}
export class ProgressiveChestProgressAchievedEvent {
  static readonly KEY = 'ProgressiveChest.Progress';

  laneId = '';
  progress = 0;
}
export class ProgressiveChestChallengeReceivedEvent {
  static readonly KEY = 'ProgressiveChest.Challenge';

  laneId = '';
}
export class ProgressiveChestUpdateWidgetEvent {}
export class ProgressiveChestUpdateWidgetContentEvent {}
export class ProgressiveChestHideClaimEvent {}
