import { int, json, list, string } from '#core/records/fields';
import type { SkuId } from '../../enums/SkuId';

export class RewardResultInfo {
  userId = 0;
  winAmount = 0;
  multiplier = 0;
  rewardAmount = 0;
  resultId = '00000000-0000-0000-0000-000000000000';
  status = string();
}

export class RewardNotificationDto {
  transactionId = 0;
  /** The SKU's data. */
  data = json();
  id: SkuId = 0;
}

/** An access that lasts for a time, with the rewards that it has brought. */
export class AccessStateResponse {
  remainingMillis = 0;
  rewardNotifications = list(RewardNotificationDto);
}

export class DatedRewardDto {
  id = 0;
  date = 0;
  reward = 0;
  url = string();
}

export class MissionRewardInfo {
  userId = int();
  rewardId = string();
  missionId = string();
  feature = string();
}

export class CategoryMultiplierRule {
  category = json();
  multiplier = 0;
  ruleExtraSettings = json();
}

export class CoinRewardsAndMultipliers {
  coinRewards = list(Number);
  multipliers = list(Number);
  missingCoinRewards = list(Number);
  missingMultipliers = list(Number);
}

export class CoinsBundleCounterDto {
  coins = 0;
  bundleId = 0;
  itemCounter = 0;
}
