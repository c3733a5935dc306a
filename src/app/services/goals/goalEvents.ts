import type { GoalProgressDto } from '#framework/api/milestones/goalRecords';
import { GoalProgressedPackageId } from '#framework/enums/GoalProgressedPackageId';

/** A player has advanced on a rule of the rule engine: a quest, a mission, a challenge. */
export class GoalProgressedEvent {
  readonly laneId: string | undefined;

  constructor(
    readonly userState?: GoalProgressDto,
    readonly stateModel?: unknown,
    readonly ruleId = 0,
    readonly packageId = GoalProgressedPackageId.Unknown,
  ) {
    this.laneId = userState?.laneId;
  }
}

export class GoalAchievedEvent {
  constructor(
    readonly userState?: GoalProgressDto,
    readonly ruleId = 0,
    readonly packageId = GoalProgressedPackageId.Unknown,
  ) {}
}

/** The position that a move along a lane has reached. */
export class LaneProgress {
  constructor(
    readonly laneId: string | undefined,
    readonly speedId = 0,
    readonly toPosition = 0,
  ) {}
}
