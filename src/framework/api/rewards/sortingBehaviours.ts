import { SkuId } from '../../enums/SkuId';

const UNLISTED = 2147483647;

/** The order of rewards that are shown side by side: the listed ones first, the others as they came. */
export abstract class RewardSortingBehaviourBase {
  abstract readonly priorityList: readonly SkuId[];

  /** Bound to the behaviour, so that it can be handed to a list as its comparer. */
  readonly compare = (a: SkuId, b: SkuId) => Math.sign(this.positionOf(a) - this.positionOf(b));

  sort(skuIds: Iterable<SkuId>): SkuId[] {
    return [...skuIds].sort(this.compare);
  }

  /** Moves the first entry that is one of `which`, in place. */
  protected moveToEnd(skuIds: SkuId[], ...which: SkuId[]): SkuId[] {
    const index = skuIds.findIndex((skuId) => which.includes(skuId));
    if (index >= 0) skuIds.push(...skuIds.splice(index, 1));
    return skuIds;
  }

  private positionOf(skuId: SkuId) {
    const index = this.priorityList.indexOf(skuId);
    return index < 0 ? UNLISTED : index;
  }
}

const chests = [SkuId.JokerChest, SkuId.Collectibles, SkuId.CollectiblesPackageAsync, SkuId.CraftingPackage];

export class CustomSortingBehaviour extends RewardSortingBehaviourBase {
  constructor(readonly priorityList: readonly SkuId[]) {
    super();
  }
}

export class PurchasePopupSortingBehaviour extends RewardSortingBehaviourBase {
  readonly priorityList = [SkuId.Coins, ...chests];
}

export class SrPointsLastSortingBehaviour extends RewardSortingBehaviourBase {
  readonly priorityList = [...chests, SkuId.TreatPoints];

  override sort(skuIds: Iterable<SkuId>) {
    return this.moveToEnd(super.sort(skuIds), SkuId.SrPoints);
  }
}

export class CoinsLastRewardSortingBehaviour extends RewardSortingBehaviourBase {
  readonly priorityList = chests;

  override sort(skuIds: Iterable<SkuId>) {
    const sorted = this.moveToEnd(super.sort(skuIds), SkuId.TreatPoints);
    return this.moveToEnd(sorted, SkuId.Coins, SkuId.BlastRewardCoinsWithOneOffMultiplier);
  }
}
