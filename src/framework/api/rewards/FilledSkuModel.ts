import { SkuId } from '../../enums/SkuId';

/** One reward, its data and result typed as far as records are bound to its SKU id. */
export class FilledSkuModel {
  constructor(
    public skuId = SkuId.Coins,
    public data?: unknown,
    public multiplier = 0,
    public rewardResultData?: unknown,
  ) {}
}
