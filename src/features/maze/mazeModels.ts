import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { SkuId } from '#framework/enums/SkuId';
import { ExtraPickBalanceHolderBase } from '../common/barGames/barRecords';
import { MazeDoorState } from './MazeApi';

const fewestDoors = 3;
const mostDoors = 5;

export class MazeDoorStateVo {
  constructor(
    readonly position = 0,
    readonly state = MazeDoorState.Closed,
    readonly rewards = new SkuRewards(),
  ) {}
}

export class MazeMilestoneVo {
  constructor(
    readonly roomNumber = 0,
    readonly rewards = new SkuRewards(),
    readonly isLastMilestone = false,
  ) {}
}

export class MazeProgress {
  constructor(
    readonly roomNumber: number,
    readonly roomsCount: number,
    readonly milestones: readonly MazeMilestoneVo[],
  ) {}

  get currentMilestone() {
    return this.milestones.find(({ roomNumber }) => roomNumber >= this.roomNumber);
  }
}

export class MazeGameState extends ExtraPickBalanceHolderBase {
  /** The screen holds three to five doors. */
  readonly isRoomsDataValid: boolean;

  constructor(
    readonly gameProgress: MazeProgress | undefined,
    readonly doorStates: readonly MazeDoorStateVo[],
    source: ExtraPickBalanceHolderBase,
  ) {
    super(source.extraPickBalance);
    this.isRoomsDataValid = !!gameProgress && doorStates.length >= fewestDoors && doorStates.length <= mostDoors;
  }
}

/** What a picked door has brought. */
export class MazePickDoorModel {
  constructor(
    readonly mazeDoorStateVo: MazeDoorStateVo,
    /** The keys that are left. */
    readonly extraPicksAmount = 0,
    readonly rewards = mazeDoorStateVo.rewards,
  ) {}

  isMilestoneCompleted() {
    if (this.mazeDoorStateVo.state !== MazeDoorState.NextRoom) return false;
    const { rewards } = this;
    const isPaid = (skuId: SkuId) => skuId !== SkuId.Coins || rewards.getCoinsAmountExt() > 0;
    return rewards.existingRewards.some(isPaid);
  }
}

export class MazeCompleteMilestoneParams {
  constructor(
    readonly rewards: SkuRewards,
    readonly isLastMilestone: boolean,
  ) {}
}
