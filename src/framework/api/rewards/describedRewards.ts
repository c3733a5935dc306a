import { enumOf, record, string } from '#core/records/fields';
import { CollectibleType, CollectibleTypeTools } from '../../enums/CollectibleType';
import { MachineSkuBenefitInfo } from '../payments/machineBenefits';
import { PurchasePrizeSkuData } from './skuData';

// For these SKUs the servers send little more than an id. The rewards reader looks up what the screens show of them.

export class ChestInfo {
  /** This is the id of the package. */
  id = 0;
  name = string();
  type = enumOf(CollectibleTypeTools, CollectibleType.Default);

  get rewardType() {
    return CollectibleType[this.type] ?? String(this.type);
  }
}

export class CraftingSkuModel {
  /** This is the id of the package. */
  id = 0;
  name = string();
  type = string();

  get rewardType() {
    return this.type;
  }
}

export class MachineFreeSpinsBenefitInfo extends MachineSkuBenefitInfo {
  spinAmount = 0;
}

export class BaseGameSkuBenefitInfo extends MachineSkuBenefitInfo {
  spinAmount = 0;
}

abstract class PurchasePrizeInfo {
  skuData = record(PurchasePrizeSkuData);

  get percent() {
    return this.skuData?.percent;
  }
}
export class ExtraPrizeInfo extends PurchasePrizeInfo {}
export class PlayAfterPurchaseInfo extends PurchasePrizeInfo {}
