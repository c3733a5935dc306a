import { ConfigConstants } from '#core/config/ConfigConstants';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { WeavepassBonusApi } from '#framework/api/weavepass/WeavepassBonusApi';
import { ISegmentationClientController } from '#framework/services/switches/SegmentationClientController';

/** The coins that connecting a Weavepass account brings; 0 where that is not offered or not known. */
export class WeavepassBonusAmountProvider {
  private readonly segmentation = inject(ISegmentationClientController);
  private readonly api = inject(WeavepassBonusApi);

  async getAmountAsync(token?: CancellationToken): Promise<number> {
    if (!this.segmentation.isFeatureEnabled(ConfigConstants.WEAVE_PASS_LOGIN_PERCENT_KEY)) return 0;
    const answer = await this.api.getAmountAsync(token).catch(() => undefined);
    return answer?.bonusAmount ?? 0;
  }
}
