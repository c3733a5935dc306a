import { inject } from '#core/di/inject';
import { FormatException, KeyNotFoundException } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { json, type RecordClass } from '#core/records/fields';
import { type GroupedSkuId, GroupedSkuIdTools } from '../../enums/GroupedSkuId';
import type { SkuId } from '../../enums/SkuId';
import { IGroupSkuIdProvider } from './GroupSkuIdProvider';
import { readAs } from './readAs';

export class BundleDetails {
  /** The SKU's data. */
  additionalData = json();
}

/** What is read here of the answer to a purchase. */
export interface TransactionWithBundles {
  readonly transactionInfo?: {
    readonly transactionDetails?: {
      /** The keys are SKU ids as decimal texts. */
      readonly bundleDetails?: ReadonlyMap<string, BundleDetails>;
    };
  };
}

/** Finds the data of the one bundle in a transaction that belongs to a group of SKUs. */
export class GroupedSkuDataProvider {
  private readonly groups = inject(IGroupSkuIdProvider);
  private readonly log = new Logger('GroupedSkuDataProvider');

  getGroupedSkuData<T extends object>(type: RecordClass<T>, transaction: TransactionWithBundles, group: GroupedSkuId) {
    const skuIds = this.groups.getSkuIdSetForGroup(group);
    if (!skuIds) throw new KeyNotFoundException(`The group ${GroupedSkuIdTools.toString(group)} has no SKUs`);
    const bundles = [...(transaction.transactionInfo?.transactionDetails?.bundleDetails ?? [])];
    const ofGroup = bundles.filter(([key]) => skuIds.has(parseSkuId(key)));
    if (ofGroup.length > 1) {
      this.log.warn(`Too many sku bundles in one transaction. Transactions count: ${ofGroup.length}`);
    }
    return readAs(type as RecordClass, ofGroup[0]?.[1].additionalData) as T | undefined;
  }
}

function parseSkuId(text: string): SkuId {
  if (!/^-?\d+$/.test(text)) throw new FormatException('The key of a bundle is no SKU id');
  return Number(text);
}
