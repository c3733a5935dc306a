import { service } from '#core/di/service';
import type { SkuReward } from '#framework/api/rewards/SkuReward';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';

/** Describes several lists of SKU units in one go. */
export interface IRewardsReaderTransaction {
  attachBenefitsGroup(benefits: readonly SkuReward[]): this;
  executeAsync(): Promise<this>;
  /** Returns the rewards of the group that was attached with that very list. */
  getByKey(benefits: readonly SkuReward[]): SkuRewards | undefined;
}
export const IRewardsReaderTransaction = service<IRewardsReaderTransaction>('IRewardsReaderTransaction');

export interface IRewardsReader {
  startTransaction(): IRewardsReaderTransaction;
  /** Describes one list. */
  getSkuRewardsFromBenefitsAsync(benefits: readonly SkuReward[] | undefined): Promise<SkuRewards>;
}
export const IRewardsReader = service<IRewardsReader>('IRewardsReader');
