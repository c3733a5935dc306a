import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';

const assetId = 104822;

export class HighLimitRoomEligibilityResponse {
  isEligible = false;
}

/** Reads whether the player may see the tooltip at the button of the locked high-limit room. */
export class HighLimitRoomTooltipEligibilityProvider {
  isEligible = false;
  private readonly dynamicAssetsService = inject(IDynamicAssetsService);

  async updateEligibilityAsync(token?: CancellationToken) {
    const answer = await this.dynamicAssetsService.getObjectAssetWithCache(
      HighLimitRoomEligibilityResponse,
      assetId,
      'HLRTooltip',
      token,
    );
    this.isEligible = answer?.isEligible ?? false;
  }
}
export { HighLimitRoomTooltipEligibilityProvider as IHighLimitRoomTooltipEligibilityProvider };
