import { int, list, record } from '#core/records/fields';
import { CurrencyInfo } from '#framework/api/payments/CurrencyInfo';
import type { PaymentOptionDto } from '#framework/api/payments/paymentPages';
import { readAs } from '#framework/api/rewards/readAs';
import * as sku from '#framework/api/rewards/skuData';
import { SkuId } from '#framework/enums/SkuId';
import { BaseGameSkuRewardedResult } from '../common/payments/pages/purchaseRecords';

/** What the options of all machine offers hold beside their spins. */
export class MachineOfferCurrencyInfo extends CurrencyInfo {
  skipMissionCardData = record(sku.SkipMissionCardSkuData);
  craftingData = record(sku.CraftingSkuData);
  treatPointsData = record(sku.TreatPointsSkuData);
  collectibles = record(sku.CollectiblesSkuData);
}

export class BaseGameSkuCurrencyInfo extends MachineOfferCurrencyInfo {
  baseGameSkuData = record(sku.BaseGameSkuData);
}

export class MachineFeaturesCurrencyInfo extends MachineOfferCurrencyInfo {
  machineFeatures: (sku.MachineFreeSpinsSkuData | sku.MaasMachineFeatureSkuData)[] = [];

  readOption(option: PaymentOptionDto) {
    this.machineFeatures = machineFeaturesOf(option);
  }
}
export class MaasMachineFeaturesCurrencyInfo extends MachineFeaturesCurrencyInfo {}

/** The data's `type` marks the package of a server-configured machine. */
export function machineFeaturesOf({ bundle }: PaymentOptionDto) {
  return (bundle?.bundleItems ?? []).flatMap(({ skuId, skuData }) => {
    if (skuId !== SkuId.MachineFreeSpins) return [];
    const isMaas = (skuData as { type?: unknown } | undefined)?.type === 'MaasMachineFeature';
    return (
      (isMaas ? readAs(sku.MaasMachineFeatureSkuData, skuData) : readAs(sku.MachineFreeSpinsSkuData, skuData)) ?? []
    );
  });
}

export class MachineFeatureRewardsDto {
  machineId = int();
  newReward = record(BaseGameSkuRewardedResult);
  allRewards = list(BaseGameSkuRewardedResult);
}

/** Takes from a bundle and from a reward what belongs to the spins. */
export class BaseGameSkuBundleExtractor {
  extractBundle({ additionalData }: { readonly additionalData: sku.BaseGameSkuData }) {
    const { machineId, baseBet, settingId, spinAmount } = additionalData;
    return Object.assign(new sku.BaseGameSkuData(), { machineId, baseBet, settingId, spinAmount });
  }

  extractRewardResult({ spinAmount, settingId, status, betValue, rewardId, machineId }: BaseGameSkuRewardedResult) {
    return Object.assign(new BaseGameSkuRewardedResult(), {
      spinAmount,
      settingId,
      status,
      betValue,
      rewardId,
      machineId,
    });
  }
}
