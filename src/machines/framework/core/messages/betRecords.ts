export enum BetUpdateSource {
  Other,
  LevelUp,
  DynamicMaxBet,
}

export class BetValues {
  constructor(
    public linesCount = 0,
    public bet = 0,
    public totalBet = 0,
  ) {}
}
export class BetLimitsState {
  isMaxLines = false;
  isMaxBet = false;
  totalFeatureValue = 0;
}
export class TotalBetChangedMessage {
  isMaxBetButtonPressed = false;

  constructor(
    public value = 0,
    public totalBet = 0,
  ) {}
}
export class DynamicMaxBetInfo {
  constructor(
    public isDynamicMaxBets = false,
    public originalMaxBetValue = 0,
  ) {}
}
export class AvailableBetsInfo {
  constructor(
    public availableBets: readonly { readonly value: number }[],
    public dynamicMaxBetInfo: DynamicMaxBetInfo,
  ) {}

  get isDynamicMaxBet() {
    return this.dynamicMaxBetInfo.isDynamicMaxBets;
  }

  get minMaxBet() {
    return this.dynamicMaxBetInfo.originalMaxBetValue;
  }

  get maxMaxBet() {
    return this.availableBets.at(-1)?.value ?? 0;
  }

  /** It is -1 when the original maximum is not among the bets. */
  get minMaxBetFeatureIndex() {
    return this.availableBets.findIndex(({ value }) => value === this.minMaxBet);
  }
}
export class BetsInfoChangedMessage {
  constructor(
    public betsInfoData: AvailableBetsInfo,
    public betChangeSource = BetUpdateSource.Other,
  ) {}
}
