import { enumOf, json } from '#core/records/fields';
import { SkuId, SkuIdTools } from '../../enums/SkuId';

/** One reward of an answer. What its data and result hold depends on the SKU id. */
export class SkuReward {
  static ofCoins(amount: number): SkuReward {
    return Object.assign(new SkuReward(), { skuId: SkuId.Coins, skuData: { amount } });
  }

  skuId = enumOf(SkuIdTools, SkuId.Coins);
  skuData = json();
  /** Only once it is granted. */
  rewardResult = json();
  multiplier = 0;
}
