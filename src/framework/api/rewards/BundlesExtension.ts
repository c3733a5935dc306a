import type { RecordClass } from '#core/records/fields';
import { SkuId } from '../../enums/SkuId';
import { readAs } from './readAs';
import {
  BaseGameSkuData,
  CollectiblesSkuData,
  CraftingSkuData,
  MachineFreeSpinsSkuData,
  PurchasePrizeSkuData,
} from './skuData';
import { SkuTypeMap } from './SkuTypeMap';

/** What the servers send for the SKUs whose bound record is the rewards reader's description. */
const sentTypes: Readonly<Partial<Record<SkuId, RecordClass>>> = {
  [SkuId.BaseGameSku]: BaseGameSkuData,
  [SkuId.Collectibles]: CollectiblesSkuData,
  [SkuId.CollectiblesPackageAsync]: CollectiblesSkuData,
  [SkuId.CraftingPackage]: CraftingSkuData,
  [SkuId.ExtraPrize]: PurchasePrizeSkuData,
  [SkuId.MachineFreeSpins]: MachineFreeSpinsSkuData,
  [SkuId.PlayAfterPurchase]: PurchasePrizeSkuData,
};

export class BundlesExtension {
  /** There is none for a SKU without a record of its own, and for data that does not fit. */
  static tryParseSkuData(skuId: SkuId, data: unknown): object | undefined {
    if (!SkuTypeMap.containsRewardTypeBinding(skuId)) return undefined;
    return readAs(sentTypes[skuId] ?? SkuTypeMap.getRewardType(skuId), data);
  }
}
