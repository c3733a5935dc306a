import { enumTools } from '#core/records/enumTools';

export enum BoostType {
  None,
  Boost,
}
export const BoostTypeTools = enumTools('BoostType', BoostType);
const parseBoostType = (value: unknown) => BoostTypeTools.tryParse(String(value)) ?? BoostType.None;

export enum UserBoostStatus {
  Boosted,
  NotBoosted,
  Unknown,
}
export enum BoostFeatureStatus {
  Unknown,
  Off,
  Maintenance,
  /** Running boosts go on, but none is sold. */
  Soft,
  On,
}

export class BoostFeatureSettings {
  constructor(
    readonly enabledLevel = 0,
    readonly teaserLevel = 0,
    readonly durationCap = 0,
    readonly areYouSureMultiplier = 0,
  ) {}
}

/** One boost on offer. Its duration is in milliseconds. */
export class BoostInfo {
  readonly boostType: BoostType;

  constructor(
    readonly imageUrl: string | undefined,
    readonly duration: number,
    readonly availableBoosters: readonly { readonly name: string; readonly multiplier: number }[],
    boostType: unknown,
  ) {
    this.boostType = parseBoostType(boostType);
  }
}

export class UserBoostState {
  static readonly notBoosted = new UserBoostState(UserBoostStatus.NotBoosted);
  static readonly unknown = new UserBoostState(UserBoostStatus.Unknown);
  readonly boostType: BoostType;
  usedBoosters: ReadonlyMap<string, number> = new Map();
  endDate = new Date(0);

  constructor(
    readonly status: UserBoostStatus,
    boostType: unknown = 0,
  ) {
    this.boostType = parseBoostType(boostType);
  }
}

export class UserBoostersSettings {
  constructor(
    readonly activeUserBoostSettings = UserBoostState.unknown,
    readonly featureSettings = new BoostFeatureSettings(),
    readonly boostInfo?: BoostInfo,
  ) {}
}

export class BoostApiResult {
  constructor(
    readonly userBoostersSettings: UserBoostersSettings,
    readonly boostFeatureStatus = BoostFeatureStatus.Unknown,
  ) {}
}
