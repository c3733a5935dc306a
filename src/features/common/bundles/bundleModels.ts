import type { SkuReward } from '#framework/api/rewards/SkuReward';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';

/** A named list of SKU units, whose `skuData` are typed records. All readers share it, so nobody changes it. */
export class BundleModel {
  constructor(
    readonly id: number,
    readonly name: string | undefined,
    readonly skuUnits: readonly SkuReward[],
  ) {}
}

export class BundleWithResultModel {
  constructor(
    readonly id: number,
    readonly name: string | undefined,
    /** The caller's own, which it may change. */
    readonly rewards: SkuRewards,
  ) {}
}

/** The contents of bundles have changed on the server. */
export class ClearBundlesCacheEvent {}
