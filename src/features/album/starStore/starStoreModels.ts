import type { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { StarStoreStateResponse } from '#framework/api/album/starRecords';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';

export class StarStoreItemModel {
  constructor(
    public rewards: SkuRewards,
    readonly price = 0,
    readonly availableFrom = new Date(0),
  ) {}

  /** The milliseconds until the offer can be bought. */
  get timeToWait() {
    return Math.max(0, this.availableFrom.getTime() - Date.now());
  }
}

export class StarStoreModel {
  constructor(
    public balance: number,
    readonly items: StarStoreItemModel[],
    readonly appliedMultipliers: ReadonlyMap<string, number> = new Map(),
    readonly reCompletionBundleId = 0,
  ) {}

  update(balance: number, index: number, item: StarStoreItemModel) {
    this.balance = balance;
    this.items[index] = item;
  }
}

export class StarStoreItemParams {
  constructor(
    readonly holder: ContainerNode,
    readonly model: StarStoreItemModel,
    /** All items of a page share it, so that one purchase runs at a time. */
    readonly itemsLock: LockWithCancellation,
    readonly position = 0,
  ) {}
}

export class StarStoreInitStateEvent {
  constructor(readonly starStoreInfo: StarStoreStateResponse) {}
}
