import { enumTools } from '#core/records/enumTools';
import { enumOf, int, json, list, nullable, record, string, transient } from '#core/records/fields';
import type { SkuReward } from '../rewards/SkuReward';
import { SkuRewards } from '../rewards/SkuRewards';

export enum LaneType {
  Default = 0,
  Sweet_Pass = 1,
}
export const LaneTypeTools = enumTools('LaneType', LaneType);

export enum MilestoneRewardType {
  Default = 0,
  Promo_Wheel = 1,
  Surprise_Box = 2,
  Promotional_Surprise_Box = 3,
}
export const MilestoneRewardTypeTools = enumTools('MilestoneRewardType', MilestoneRewardType);

export class MilestoneRewardDto {
  bundleId = 0;
  type = enumOf(MilestoneRewardTypeTools, MilestoneRewardType.Default);
  /** The rewards of the bundle, once they are read. */
  skuRewards = transient<SkuRewards | undefined>(undefined);

  setRewards(rewards = new SkuRewards()) {
    this.skuRewards = rewards;
  }
}

export class MilestoneDto {
  /** A claimed reward names its milestone by it. */
  id = string();
  /** The progress at which it is reached. */
  goal = 0;
  index = int();
  status = string();
  type = string();
  reward = record(MilestoneRewardDto);
  remainingTs = nullable(Number);

  get target() {
    return this.goal;
  }
}

export class MilestoneLaneDto {
  active = false;
  type = enumOf(LaneTypeTools, LaneType.Default);
  milestones = list(MilestoneDto);
}

export class FeatureMilestonesResponse {
  progress = 0;
  externalKey = string();
  featureName = string();
  lanes = list(MilestoneLaneDto);
}

export class MilestoneClaimResult<Milestone> {
  userState: { userMilestones: Milestone[] };

  constructor(
    userMilestones: Milestone[],
    public rewardData: SkuReward | undefined,
  ) {
    this.userState = { userMilestones };
  }
}

export class MilestoneProgressInfo {
  goal = 0;
  count = 0;
  goalStatus = string();
  milestoneType = string();
  data = json();
}

export class PointsMilestone {
  position = 0;
  /** The id of the bundle that it gives. */
  rewardBundle = 0;

  get target() {
    return this.position;
  }
}

/** A bar of points, which begins anew with each round. */
export class PointsProgressInfo {
  balance = 0;
  milestones = list(PointsMilestone);
  round = 0;
  remainingTimerMillis = nullable(Number);
}
