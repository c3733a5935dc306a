import { SECOND } from '#core/dates';
import type { AccumulativeBonusType } from '../../enums/AccumulativeBonusType';
import type { SkuRewards } from '../rewards/SkuRewards';
import {
  type AccumulativeBonusClaimResponse,
  AccumulativeBonusData,
  AccumulativeBonusIntervalData,
  AccumulativeBonusTimerData,
} from './accumulativeBonusRecords';
import type { IntervalMultiplier } from './timeBonusRecords';

export class AccumulativeBonusRewardInfo {
  constructor(
    readonly skuRewards: SkuRewards | undefined,
    readonly multipliers: readonly IntervalMultiplier[] = [],
    readonly estimatedAmount = 0,
  ) {}
}

export class AccumulativeBonusTimerInfo {
  readonly secondsLeft: number;
  readonly endDate: Date;
  readonly multipliers: readonly IntervalMultiplier[];

  constructor({ secondsLeft, multipliers = [] } = new AccumulativeBonusTimerData()) {
    this.secondsLeft = secondsLeft;
    this.endDate = new Date(Date.now() + Math.max(0, secondsLeft) * SECOND);
    this.multipliers = multipliers;
  }
}

export class AccumulativeBonusIntervalInfo extends AccumulativeBonusIntervalData {
  constructor(interval?: AccumulativeBonusIntervalData) {
    super();
    Object.assign(this, interval);
  }
}

export class AccumulativeBonusDetails {
  readonly bonusTypeId: AccumulativeBonusType;
  readonly timer: AccumulativeBonusTimerInfo;
  readonly reward: AccumulativeBonusRewardInfo;
  readonly interval: AccumulativeBonusIntervalInfo;

  constructor({ bonusTypeId, timer, reward, interval }: AccumulativeBonusData, skuRewards: SkuRewards | undefined) {
    this.bonusTypeId = bonusTypeId;
    this.timer = new AccumulativeBonusTimerInfo(timer);
    this.reward = new AccumulativeBonusRewardInfo(skuRewards, reward?.multipliers, reward?.estimatedAmount);
    this.interval = new AccumulativeBonusIntervalInfo(interval);
  }
}

export class AccumulativeBonusClaimResult {
  /** The user bonus under which the claimed amount is collected. */
  readonly createdBonusId: number;
  /** The one that is waited for next. */
  readonly nextBonus: AccumulativeBonusDetails;

  constructor({ createdBonusId, bonus }: AccumulativeBonusClaimResponse, skuRewards: SkuRewards | undefined) {
    this.createdBonusId = createdBonusId;
    this.nextBonus = new AccumulativeBonusDetails(bonus ?? new AccumulativeBonusData(), skuRewards);
  }
}
