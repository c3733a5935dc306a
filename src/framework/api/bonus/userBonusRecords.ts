import { enumOf, int, json, list, record, string } from '#core/records/fields';
import type { NewUserBonusType } from '../../enums/NewUserBonusType';
import { SkuId, SkuIdTools } from '../../enums/SkuId';
import { SkuData, SkuUnit } from '../rewards/SkuUnit';
import { SpinReward, SuperBonusInfoResponse } from './superBonusRecords';

/** What only some types of bonuses have. */
export class AdditionalData {
  imageUrl = string();
  journeyId = 0;
  stepId = 0;
  senderName = string();
  messageTemplate = string();
  boxTypeId = 0;
  score = 0;
  rank = 0;
  runId = string();
  milestoneTarget = 0;
  userPosition = 0;
  legionRank = 0;
  dividerName = string();
  spinReward = record(SpinReward);
  wheelSettings = record(SuperBonusInfoResponse);
}

/** One bonus that the server has created for the player. Its time stamps are milliseconds since 1970. */
export class NewUserBonusInfo {
  id = int();
  bonusTypeId: NewUserBonusType = int();
  additionalData = record(AdditionalData);
  createdTs = 0;
  activeToTs = 0;

  /** A bonus without an end is shown as ending now. */
  get activeTo() {
    return this.activeToTs > 0 ? new Date(this.activeToTs) : new Date();
  }
}

export class BonusWithSkuDataResponse extends NewUserBonusInfo {
  skuUnits = list(SkuUnit);
}

/** The push that announces a new bonus. */
export class UserBonusMessage {
  static readonly KEY = 'Bonus.UserBonusCreated';

  bonusId = int();
  bonusTypeId: NewUserBonusType = int();
  additionalData = record(AdditionalData);
  createdTs = 0;
  skuUnits = list(SkuUnit);

  /** Returns it as the list of bonuses would hold it. */
  toBonus(): BonusWithSkuDataResponse {
    const { bonusId: id, bonusTypeId, additionalData, createdTs, skuUnits } = this;
    return Object.assign(new BonusWithSkuDataResponse(), { id, bonusTypeId, additionalData, createdTs, skuUnits });
  }
}

export class BonusSkuUnit {
  constructor(
    public id = int(),
    public skuId = enumOf(SkuIdTools, SkuId.Coins),
    public skuData = record(SkuData),
  ) {}
}

export class BoostedCoinsInfo {
  boostMultiplier = 0;
  originalCoinsAmount = 0;
  boostedCoinsAmount = 0;
  userBoosted = false;
}

class SkuRewardResult<Result = unknown> {
  result = json() as Result | undefined;
}

export class SkuUnitResult<Result = unknown> {
  skuUnit = record(SkuUnit);
  rewardResult = record(SkuRewardResult<Result>);
}

/** What collecting a bonus has granted. */
export class CollectBonusResponse<Result = unknown> {
  skuUnitResults = list(SkuUnitResult<Result>);
}
