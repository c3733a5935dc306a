import { LaneType } from '#framework/api/milestones/milestoneRecords';
import { NO_CLAIM, type PetClaimedReward } from '#framework/api/pets/petRecords';

/** Tells the lane of a claimed prize. */
export class PetRewardLanePredicates {
  static isDefault = ({ laneType, targetLaneType }: PetClaimedReward) =>
    laneType === LaneType.Default || targetLaneType === LaneType.Default;
  static isSweetPass = (reward: PetClaimedReward) => !PetRewardLanePredicates.isDefault(reward);
}

/** What the player has claimed at one milestone. */
export class PetClaimedRewardModel {
  constructor(
    readonly claimedRewards: readonly PetClaimedReward[],
    /** The pass may be offered beside the prizes. */
    readonly passCanBeHooked = false,
  ) {}
  getDefaultRewards() {
    return this.claimedRewards.filter(PetRewardLanePredicates.isDefault);
  }
  getSweetPassRewards() {
    return this.claimedRewards.filter(PetRewardLanePredicates.isSweetPass);
  }
  get isRewarded() {
    const firsts = [this.getDefaultRewards()[0], this.getSweetPassRewards()[0]];
    return firsts.some((one) => one && one.id !== NO_CLAIM);
  }
}

export class PetClaimedRewardPopupControllerParams {
  constructor(
    readonly claimedRewardModel: PetClaimedRewardModel,
    readonly petName = '',
    readonly petLevel = 0,
    readonly gamePassActive = false,
  ) {}
}
export { PetClaimedRewardPopupControllerParams as PetMilestoneRewardPopupControllerParams };

export class PetClaimedRewardsCheckParams {
  constructor(
    readonly petName = '',
    readonly petLevel = 0,
    readonly gamePassActive = false,
  ) {}
}
