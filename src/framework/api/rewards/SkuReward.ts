import { enumOf, json } from '#core/records/fields';
import { SkuId, SkuIdTools } from '../../enums/SkuId';

/** One reward of an answer. What its data and result hold depends on the SKU id. */
export class SkuReward {
  skuId = enumOf(SkuIdTools, SkuId.Coins);
  skuData = json();
  /** Only once it is granted. */
  rewardResult = json();
  multiplier = 0;
}
