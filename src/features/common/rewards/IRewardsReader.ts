import { service } from '#core/di/service';
import type { BenefitInfo } from '#framework/api/rewards/SkuReward';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';

/** Describes several lists of SKU units in one go. */
export interface IRewardsReaderTransaction {
  attachBenefitsGroup(benefits: readonly BenefitInfo[]): this;
  executeAsync(): Promise<this>;
  /** Returns the rewards of the group that was attached with that very list. */
  getByKey(benefits: readonly BenefitInfo[]): SkuRewards | undefined;
}
export const IRewardsReaderTransaction = service<IRewardsReaderTransaction>('IRewardsReaderTransaction');

export interface IRewardsReader {
  startTransaction(): IRewardsReaderTransaction;
  /** Describes one list. */
  getSkuRewardsFromBenefitsAsync(benefits: readonly BenefitInfo[] | undefined): Promise<SkuRewards>;
}
export const IRewardsReader = service<IRewardsReader>('IRewardsReader');
