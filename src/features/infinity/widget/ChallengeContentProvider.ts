import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { IBoardGameChallengesApi } from '#framework/api/challenges/BoardGameChallengesApi';
import { IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export class InfinityToasterAssets {
  constructor(readonly toasterLogoImageUrl = '') {}
}

/** Gives the widget the board's mission, read anew each time, and its picture. */
export class ChallengeContentProvider {
  private readonly api = inject(IBoardGameChallengesApi);
  private readonly assets = inject(IDynamicAssetsService);

  async getDataAsync(token: CancellationToken) {
    const [challenge, pack] = await whenAll([
      this.getUpdatedChallengeAsync(token),
      this.assets.getRawAssetDataWithCache(DynamicAssetKey.InfinityChallenge, token),
    ]);
    return { challenge, assets: new InfinityToasterAssets(pack?.find('toasterLogo')?.data) };
  }

  getUpdatedChallengeAsync(token: CancellationToken) {
    return this.api.getAvailableChallengesAsync(token);
  }
}
