export enum BetUpdateSource {
  Other,
  LevelUp,
  DynamicMaxBet,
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
}
export class BetsInfoChangedMessage {
  constructor(
    public betsInfoData: AvailableBetsInfo,
    public betChangeSource = BetUpdateSource.Other,
  ) {}
}
