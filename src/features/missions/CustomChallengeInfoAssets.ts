import type { CancellationToken } from '#core/tasks/CancellationToken';
import { DynamicAssetsHolder } from '#framework/assets/dynamic/DynamicAssetsHolder';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export const CustomChallengeInfoAssetsAssetName = { viewPrizes: 'viewPrizes' } as const;

/** The pictures of the custom challenges. */
export class CustomChallengeInfoAssets extends DynamicAssetsHolder {
  getAllAssetNames() {
    return Object.values(CustomChallengeInfoAssetsAssetName);
  }

  preloadCustomChallengeAsync(token: CancellationToken) {
    return this.preloadAsync(DynamicAssetKey.CustomChallenge, token);
  }
}
