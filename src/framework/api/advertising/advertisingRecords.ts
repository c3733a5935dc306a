import { json, list, string } from '#core/records/fields';
import { SkuUnit } from '../rewards/SkuUnit';

export class AdRewardConfig {
  bundleId = 0;
  rewardType = string();
  skuUnits = list(SkuUnit);
}

export class AdPlacement {
  placementName = string();
  rewardConfigs = list(AdRewardConfig);
}

export class AdsAvailabilityInfo {
  additionalInfo = json();
  canShow = false;
  placements = list(AdPlacement);
  nextAvailableMs = 0;
  mediationSegmentId = 0;
}

export class AdRewardTransactionResult {
  transactionState = string();
  rewardedBundleId = 0;
  rewardConfigs = list(AdRewardConfig);
}

export class AdPlacementRequest {
  constructor(
    public placementName = string(),
    public tranKey = string(),
    public adManager = string(),
    public respin = false,
  ) {}
}
