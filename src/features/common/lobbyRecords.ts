export class AutoCollectBonusSummary {
  constructor(
    readonly coinsAdded = 0,
    readonly active = false,
    readonly collectsCount = 0,
    readonly isHistoryEvent = false,
  ) {}
}
export class AutoCollectBonusStep {
  constructor(
    readonly coinsAdded = 0,
    readonly active = false,
    readonly bonusStep = 0,
  ) {}
}
export class ContestUserResult {
  constructor(
    readonly score = 0,
    readonly rank = 0,
    readonly contestId = 0,
    readonly runId = '',
    readonly hasReward = false,
  ) {}
}
export class ContestScoreUpdate {
  constructor(
    readonly prevScore = 0,
    readonly score = 0,
    readonly rank = 0,
    readonly contestId = 0,
    readonly runId = '',
  ) {}
}
/** The status of the always-win machine. */
export class AwmMachineStatus {
  readonly machineId: number;
  readonly machineAvailable: boolean;
  readonly spinsCount: number;
  readonly countdown: number;

  constructor({
    machineId = 0,
    machineAvailable = false,
    spinsCount = 0,
    countdown = 0,
  }: Partial<AwmMachineStatus> = {}) {
    this.machineId = machineId;
    this.machineAvailable = machineAvailable;
    this.spinsCount = spinsCount;
    this.countdown = countdown;
  }
}
