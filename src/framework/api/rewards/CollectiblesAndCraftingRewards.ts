import { int, list } from '#core/records/fields';
import { SkuId } from '../../enums/SkuId';
import { CraftingResourcePackage } from '../crafting/CraftingResourcePackage';
import { readAs } from './readAs';
import { CollectiblesPackageSkuData } from './skuData';
import type { SkuReward } from './SkuReward';

/** The cards and the crafting resources among the rewards of a claim; of several packages the last. */
export class CollectiblesAndCraftingRewards {
  readonly collectibleData: CollectiblesPackageSkuData | undefined;
  readonly craftingData: CraftingResourcePackage | undefined;

  constructor({ rewards = [] }: { readonly rewards: readonly SkuReward[] | undefined }) {
    for (const { skuId, skuData, rewardResult } of rewards) {
      if (skuId === SkuId.CraftingPackage) this.craftingData = readAs(CraftingResourcePackage, rewardResult);
      if (skuId !== SkuId.Collectibles) continue;
      this.collectibleData = readAs(CollectiblesPackageSkuData, skuData) ?? new CollectiblesPackageSkuData();
      this.collectibleData.listOfItems = readAs(list.of(int), rewardResult);
    }
  }
}
