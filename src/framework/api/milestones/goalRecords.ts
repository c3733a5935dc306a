import { json, nullable, string } from '#core/records/fields';

/** The player's state of one goal. The kind of the goal decides which fields the server fills. */
export class GoalProgressDto {
  laneId = string();
  stateModel = json();
  scores = json();
  spinsCount = nullable(Number);
  eventCount = nullable(Number);
  winnerSpinCount = nullable(Number);
  count = nullable(Number);
  amount = nullable(Number);
  flagState = json();
  progress = nullable(Number);
  balance = nullable(Number);
  capacityReached = nullable(Boolean);

  get progressValue() {
    return this.getProgressValue();
  }

  getProgressValue(): number | undefined {
    const { amount, progress, eventCount, winnerSpinCount, spinsCount, count, balance } = this;
    return amount ?? progress ?? eventCount ?? winnerSpinCount ?? spinsCount ?? count ?? balance;
  }
}

export class LaneGoalInfo {
  laneId = string();
  goal = json();
  remainder = 0;
}

export class TargetProgressInfo {
  constructor(
    public extraReward = false,
    public current = 0,
    public target = 0,
    public minBet = 0,
  ) {}
}
