import { enumOf, list, record } from '#core/records/fields';
import { AccumulativeBonusType, AccumulativeBonusTypeTools } from '../../enums/AccumulativeBonusType';
import { SkuUnit } from '../rewards/SkuUnit';
import { IntervalMultiplier } from './timeBonusRecords';

export class AccumulativeBonusRewardData {
  multipliers = list(IntervalMultiplier);
  estimatedAmount = 0;
  skuUnits = list(SkuUnit);
}

export class AccumulativeBonusTimerData {
  secondsLeft = 0;
  multipliers = list(IntervalMultiplier);
}

/** The bonus grows by `delta` after each interval. */
export class AccumulativeBonusIntervalData {
  delta = 0;
  durationSec = 0;
  nextUpdateSec = 0;
}

/** A bonus that grows with time. */
export class AccumulativeBonusData {
  static readonly KEY = 'Bonus.AccumulativeUpdated';

  bonusTypeId = enumOf(AccumulativeBonusTypeTools, AccumulativeBonusType.Undefined);
  reward = record(AccumulativeBonusRewardData);
  timer = record(AccumulativeBonusTimerData);
  interval = record(AccumulativeBonusIntervalData);
}

export class AccumulativeBonusClaimResponse {
  createdBonusId = 0;
  bonus = record(AccumulativeBonusData);
}
