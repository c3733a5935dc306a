import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type { PetClaimedMilestoneInfoModel, PetClubProgressModel, PetMilestoneModel } from '../data/petModels';

// What the milestones on the bar are made with.

export class PetMilestonesLaneParams {
  constructor(
    readonly isGamePassLane: boolean,
    readonly milestones: readonly PetMilestoneModel[],
    readonly progressModel: PetClubProgressModel,
    readonly isGamePassAvailable = false,
    readonly isWalkthroughAvailable = false,
    readonly claimedMilestoneInfoModels: readonly PetClaimedMilestoneInfoModel[] = [],
  ) {}
}

export class PetMilestoneControllerParams {
  constructor(
    readonly milestone: PetMilestoneModel,
    readonly progressModel: PetClubProgressModel,
    readonly isGamePassActive: boolean,
    readonly isGamePassMilestone: boolean,
    readonly claimedMilestoneInfoModels: readonly PetClaimedMilestoneInfoModel[],
  ) {}
}

/** Describes one row of icons. */
export class PetMilestoneCheckpointParams {
  constructor(
    readonly holder: ContainerNode,
    readonly milestone: PetMilestoneModel,
    readonly rewards: SkuRewards,
    /** The milestone's own picture stands for all its prizes. */
    readonly isCustomIcon: boolean,
  ) {}
}

export interface PetMilestoneTooltipParams {
  readonly skuRewards?: SkuRewards;
  readonly milestone?: PetMilestoneModel;
  readonly currentProgress: number;
  /** It tells what becomes of the pet when the level's time runs out. */
  readonly relegationLine: boolean;
  /** Where the milestone stands on the screen. */
  readonly xOffset: number;
  readonly yOffset: number;
}
