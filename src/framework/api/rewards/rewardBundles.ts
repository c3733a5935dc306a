import { json, type RecordClass } from '#core/records/fields';
import { type SkuId, SkuIdTools } from '../../enums/SkuId';
import { BundlesExtension } from './BundlesExtension';

/** One SKU of a bundle that is offered or was bought. */
export class RewardBundleEntry {
  quantity = 0;
  quantityWithoutDiscount = 0;
  paymentMultiplier = 0;
  saleDiscount = 0;
  rewarded = false;
  /** The SKU's data. */
  additionalData = json();
  rewardResult = json();
}

export type ServerBundleEntry = Omit<RewardBundleEntry, 'rewardResult'> & { readonly skuId: number | string };

/** One unknown SKU id fails the whole list. Of two entries with one SKU id the later stays. */
export function toRewardsBundles(entries: readonly ServerBundleEntry[]): Map<SkuId, RewardBundleEntry> {
  return new Map(entries.map((entry) => [SkuIdTools.parse(String(entry.skuId)), toRewardBundleEntry(entry)]));
}

function toRewardBundleEntry(entry: ServerBundleEntry) {
  const { quantity, rewarded, additionalData, paymentMultiplier, saleDiscount, quantityWithoutDiscount } = entry;
  const copied = { quantity, rewarded, additionalData, paymentMultiplier, saleDiscount, quantityWithoutDiscount };
  return Object.assign(new RewardBundleEntry(), copied);
}

/** A payment option or a payment. */
export interface IHasRewardBundles {
  readonly rewardBundles: ReadonlyMap<SkuId, RewardBundleEntry> | undefined;
}

export class PaymentInfoExt {
  static getSkuData<T extends object>(info: IHasRewardBundles, type: RecordClass<T>, skuId: SkuId): T | undefined {
    const data = BundlesExtension.tryParseSkuData(skuId, info.rewardBundles?.get(skuId)?.additionalData);
    return data instanceof type ? data : undefined;
  }
}
