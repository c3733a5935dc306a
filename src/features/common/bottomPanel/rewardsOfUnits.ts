import type { SkuUnitResult } from '#framework/api/bonus/userBonusRecords';
import { BundlesExtension } from '#framework/api/rewards/BundlesExtension';
import { SkuReward } from '#framework/api/rewards/SkuReward';
import type { SkuUnit } from '#framework/api/rewards/SkuUnit';
import type { IRewardsReader } from '../rewards/IRewardsReader';

/** Describes what a collected bonus held. */
export function rewardsOfUnitsAsync(reader: IRewardsReader, units: readonly SkuUnitResult[]) {
  return reader.getSkuRewardsFromBenefitsAsync(benefitsOfUnits(units));
}
export function benefitsOfUnits(units: readonly SkuUnitResult[]): SkuReward[] {
  const benefitOf = ({ skuId, skuData }: SkuUnit) =>
    Object.assign(new SkuReward(), {
      skuId,
      skuData: BundlesExtension.tryParseSkuData(skuId, JSON.parse(JSON.stringify(skuData ?? {}))),
    });
  return units.flatMap(({ skuUnit }) => (skuUnit ? [benefitOf(skuUnit)] : []));
}
