import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { BenefitIconSize } from '#framework/enums/BenefitIconSize';
import { IBundlesService } from '../../common/bundles/BundlesService';
import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';

/** Reads what the bundles of the race hold, and draws it. Bundle 0 stands for no reward. */
export class VurevidRewardsReader {
  private readonly bundles = inject(IBundlesService);
  private readonly icons = injectIconBuilder(IPlainIconFactory);

  async getBundleRewardsAsync(bundleId: number) {
    return bundleId > 0 ? (await this.bundles.getBundleWithResultAsync(bundleId))?.rewards : undefined;
  }

  /** The icons belong to the caller. */
  async getBundleUiElementsAsync(bundleId: number, size: BenefitIconSize, token?: CancellationToken) {
    const rewards = await this.getBundleRewardsAsync(bundleId);
    return rewards && this.icons.buildIconsAsync(rewards, { size, token });
  }
}
export { VurevidRewardsReader as IVurevidRewardsReader };
