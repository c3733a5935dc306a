import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { featureArt } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { PathImagesAssetsProvider } from './PathImagesAssetsProvider';
import { WalkthroughImageProvider } from './WalkthroughImageProvider';

export class FtuePathArt extends featureArt({ key: DynamicAssetKey.FtueAssets }, {}) {
  private readonly pathImages = inject.factory(PathImagesAssetsProvider)();

  /** Returns the addresses of the path's pictures by their names. */
  async getPathImagesAsync(token?: CancellationToken): Promise<ReadonlyMap<string, string>> {
    const { items } = await this.pathImages.getPathImagesAssetsAsync(DynamicAssetKey.FtueAssets, token);
    return items ?? new Map();
  }

  async getWalkthroughImagesAsync(token?: CancellationToken) {
    return new WalkthroughImageProvider(await this.getPathImagesAsync(token));
  }
}
