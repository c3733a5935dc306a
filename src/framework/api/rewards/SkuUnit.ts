import { list, nullable, record, string } from '#core/records/fields';
import type { SkuId } from '../../enums/SkuId';

export class MultiplierOption {
  value = 0;
  durationInMillis = 0;
}

export class MultiplierReward {
  options = list(MultiplierOption);
}

/** The fields of all kinds of SKUs in one record; the SKU id says which of them count. */
export class SkuData {
  amount = 0;
  betAmount = 0;
  rewardId = string();
  packageId = nullable(Number);
  triggerType = string();
  ticketPackageId = nullable(Number);
  pickAmount = 0;
  gameType = string();
  multiplier = 0;
  durationInMins = 0;
  value = 0;
  duration = 0;
  type = string();
  category = string();
  treatAmount = 0;
  cardId = 0;
  assetKey = string();
  accessoryId = 0;
  featureId = string();
  itemId = 0;
  progressMultiplier = 0;
  feature = string();
  skinId = 0;
  skuBoxId = 0;
  quantity = 0;
  percent = 0;
  multiplier_reward = record(MultiplierReward);
}

/** One unit of a bundle or bonus. */
export class SkuUnit {
  /** Read as a number, so that a SKU which this client does not know is not taken for coins. */
  skuId: SkuId = 0;
  skuData = record(SkuData);
}
