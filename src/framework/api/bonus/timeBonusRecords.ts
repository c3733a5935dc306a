import { enumTools } from '#core/records/enumTools';
import { enumOf, list, record, string } from '#core/records/fields';
import { AccumulativeBonusType, AccumulativeBonusTypeTools } from '../../enums/AccumulativeBonusType';
import { NewUserBonusType, NewUserBonusTypeTools } from '../../enums/NewUserBonusType';
import { SkuUnit } from '../rewards/SkuUnit';

export enum BonusMultiplierName {
  Unknown,
  RecentPayer,
  MegaBonus,
  CombinedExpressBonus,
}
export const BonusMultiplierNameTools = enumTools('BonusMultiplierName', BonusMultiplierName);

/** A promotion that changes the interval of the time bonus. */
export class IntervalMultiplier {
  name = string();
  value = 0;
  millisLeft = 0;

  get multiplierName() {
    return BonusMultiplierNameTools.tryParse(this.name, true) ?? BonusMultiplierName.Unknown;
  }
}

export class IntervalInfo {
  /** This is the interval without promotions. */
  basicIntervalInSec = 0;
  intervalInSec = 0;
  intervalMultipliers = list(IntervalMultiplier);
}

export class SpecialBonusSettingsResponse {
  intervalInfo = record(IntervalInfo);
  skuUnits = list(SkuUnit);
}

/** The time bonus of the lobby. Its times are seconds. */
export class TimeBonusInfo {
  interval = 0;
  timeToNextBonus = 0;
  specialBonusCounter = 0;
  multipliers = list(IntervalMultiplier, []);
  amount = 0;
}

/** The time bonus or the daily store bonus. */
export class UserBonus {
  bonusType = enumOf(NewUserBonusTypeTools, NewUserBonusType.CONVERTER_DEFAULT_ZERO);
  bonusInfo = record(TimeBonusInfo);
}

export class UserBonusTimerInfo {
  constructor(
    public bonusType = enumOf(NewUserBonusTypeTools, NewUserBonusType.CONVERTER_DEFAULT_ZERO),
    public timeToNextBonus = 0,
    public bonusValue = 0,
  ) {}
}

export class TimeBonusStatusDto {
  ready = false;
  bonusTypeId = 0;
  extra = false;
}

export class TimeBonusCollectDto {
  collectedCount = 0;
  timeToNextBonusInSec = 0;
}

export class TimedBonusInfoDto {
  bonusTypeId = 0;
  timeToNextBonusInSec = 0;
  intervalInSec = 0;
  skuUnits = list(SkuUnit);
}

export class AccumulativeBonusInfo {
  bonusTypeId = enumOf(AccumulativeBonusTypeTools, AccumulativeBonusType.Undefined);
  bonusAmount = 0;
  delta = 0;
  bonusReady = false;
}

export enum AutoCollectBonusType {
  Special_Bonus = 0,
}
export const AutoCollectBonusTypeTools = enumTools('AutoCollectBonusType', AutoCollectBonusType);

export class AutoCollectBonusInfo {
  amount = 0;
  bonusType = enumOf(AutoCollectBonusTypeTools, AutoCollectBonusType.Special_Bonus);
  active = false;
  bonusStep = 0;
}
