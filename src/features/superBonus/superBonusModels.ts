import { SECOND } from '#core/dates';
import { InvalidOperationException } from '#core/errors';
import { ValueRecord } from '#core/records/ValueRecord';
import { SuperBonusOuterWedge } from '#framework/api/bonus/superBonusModels';
import type {
  DiceInfoResponse,
  SpinReward,
  SuperBonusCooldownDto,
  SuperBonusInfoResponse,
  SuperBonusInnerWheelResponse,
} from '#framework/api/bonus/superBonusRecords';
import type { NewUserBonusInfo } from '#framework/api/bonus/userBonusRecords';
import { QlmStatusType } from '#framework/enums/QlmStatusType';

export type DiceStatus = 'NotStarted' | 'InProgress' | 'PrevCycleExpired';
export type JackpotStatus = 'InProgress' | 'Won' | 'Busted';

export enum SuperBonusTutorialType {
  None,
  SuperBonusDiceTutorial,
  SuperBonusVezavCooldownTutorial,
  SuperBonusVezavCountingTutorial,
  SuperBonusVezavReadyTutorial,
}

/** By how much the server has raised the wedges for each loyalty status. */
export const SuperBonusQlmMultipliers = {
  Bronze: 1,
  Silver: 1.5,
  Gold: 2,
  Platinum: 3,
  Diamond: 4,
  RoyalDiamond: 5,
  BlackDiamond: 7,
} as const;
export const tierBonusOf = (status: QlmStatusType | undefined): number =>
  SuperBonusQlmMultipliers[QlmStatusType[status ?? 0] as keyof typeof SuperBonusQlmMultipliers] ??
  SuperBonusQlmMultipliers.Bronze;

export class DiceInfoDto {
  readonly scoreAccumulation: number;
  readonly target: number;
  readonly jackpotPrize: number;
  readonly status: DiceStatus;
  readonly expirationTs: number;
  /** The end by the device's clock. It follows from the time left, so a wrong clock does no harm. */
  readonly endTime: Date;

  constructor(response: DiceInfoResponse) {
    this.scoreAccumulation = response.scoreAccumulation;
    this.target = response.target;
    this.jackpotPrize = response.jackpotPrize;
    this.status = (response.status ?? 'NotStarted') as DiceStatus;
    this.expirationTs = response.expirationTs;
    this.endTime = new Date(Date.now() + response.timerInSeconds * SECOND);
  }
}

export class SuperBonusWheelConfigurationDto {
  readonly outerWedges: readonly SuperBonusOuterWedge[];
  readonly innerWedges: readonly SuperBonusInnerWheelResponse[];
  readonly diceInfo: DiceInfoDto | undefined;

  constructor(response: SuperBonusInfoResponse | undefined) {
    if (!response?.outerWedges?.length || !response.innerWedges?.length) {
      throw new InvalidOperationException('The super bonus has no wedges');
    }
    this.outerWedges = response.outerWedges.map((wedge) => new SuperBonusOuterWedge(wedge));
    this.innerWedges = response.innerWedges;
    this.diceInfo = response.diceInfo && new DiceInfoDto(response.diceInfo);
  }

  get maxWin() {
    const coins = Math.max(...this.outerWedges.map((wedge) => wedge.coins));
    return coins * Math.max(...this.innerWedges.map((wedge) => wedge.multiplier));
  }
}

/** What one spin has won. */
export class SuperBonusSpinResultDto {
  readonly outerWedgeId: number;
  readonly innerWedgeId: number;
  readonly amount: number;
  readonly multiplier: number;
  readonly totalWinAmount: number;
  readonly diceRollOutcome: number;
  readonly secondsAddedForRoll: number;
  readonly jackpotAddition: number;
  readonly jackpotStatus: JackpotStatus;
  /** What the dice pay on top of the wheel's win, when the roll ends their cycle. */
  readonly jackpotWin: number;

  constructor(
    readonly bonusId: number,
    { outerWedge, innerWedge, coinReward, diceRollReward: roll }: SpinReward,
  ) {
    if (!outerWedge || !innerWedge) throw new InvalidOperationException('The spin names no wedges');
    this.outerWedgeId = outerWedge.wedgeId;
    this.innerWedgeId = innerWedge.wedgeId;
    this.amount = outerWedge.coins;
    this.multiplier = innerWedge.multiplier;
    this.totalWinAmount = coinReward;
    this.diceRollOutcome = roll?.rollOutcome ?? 0;
    this.secondsAddedForRoll = roll?.secondsAddedForRoll ?? 0;
    this.jackpotAddition = roll?.jackpotInfo?.jackpotAddition ?? 0;
    this.jackpotStatus = (roll?.jackpotInfo?.status ?? 'InProgress') as JackpotStatus;
    this.jackpotWin = this.jackpotStatus === 'InProgress' ? 0 : (roll?.jackpotInfo?.jackpotPrize ?? 0);
  }
}

export class SuperBonusStatus {
  constructor(
    readonly currentSuperBonus?: NewUserBonusInfo,
    readonly recoveringNeeded = false,
    readonly bonusRecoveryResponseResult = false,
  ) {}
}

export interface SuperBonusSubStageParameters {
  superBonusInfo: SuperBonusWheelConfigurationDto;
  spinResult?: SuperBonusSpinResultDto | undefined;
  readonly isRecovery: boolean;
  readonly recoveryResult: boolean;
  readonly qlmStatus: QlmStatusType | undefined;
  readonly isGoldenWheel: boolean;
}

/** Angles are degrees. A ring that stands at its finish angle has the winning sector at the top. */
export class RouletteStopInfo {
  constructor(
    readonly outerSectorId = 0,
    readonly innerSectorId = 0,
    readonly outerFinishAngle = 0,
    readonly innerFinishAngle = 0,
  ) {}
}

export class ExpressBonusInfo {
  readonly cooldownTimerMs: number;
  readonly expressBonusEndTime: number;

  constructor(record: SuperBonusCooldownDto) {
    this.cooldownTimerMs = record.cooldownTimerMs;
    this.expressBonusEndTime = record.expressBonusEndTs;
  }
}

export class SegmentCountSettings extends ValueRecord {
  enabled = false;
  count = 0;
  maxSegment = 0;

  static create(count: number, maxSegment: number) {
    return Object.assign(new SegmentCountSettings(), { enabled: count > 1, count, maxSegment });
  }
}

export class SuperBonusCollectEvent {}
export class SuperBonusWheelAnimationCompletedEvent {}
export class BackToLobbyEvent {}
