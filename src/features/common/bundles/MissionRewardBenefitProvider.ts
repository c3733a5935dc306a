import { inject } from '#core/di/inject';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IBundlesService } from './BundlesService';

/** Describes the reward that a bundle holds. */
export class BundleBenefitProvider {
  private readonly bundles = inject(IBundlesService);

  async getBenefitAsync(bundleId: number): Promise<SkuRewards | undefined> {
    return (await this.bundles.getBundlesWithResultAsync([bundleId]))[0]?.rewards;
  }
}
export { BundleBenefitProvider as IBundleBenefitProvider };

interface HasBundle {
  readonly bundleId?: number;
}

export class MissionRewardBenefitProvider {
  private readonly benefits = inject(BundleBenefitProvider);

  async provideMissionRewardAsync({ bundleId = 0 }: HasBundle): Promise<SkuRewards | undefined> {
    return bundleId > 0 ? this.benefits.getBenefitAsync(bundleId) : undefined;
  }

  provideChallengeRewardAsync({ reward = {} }: { readonly reward?: HasBundle }): Promise<SkuRewards | undefined> {
    return this.provideMissionRewardAsync(reward);
  }
}
