import { inject } from '#core/di/inject';
import { IDynamicAssetsService } from '#framework/assets/dynamic/DynamicAssetsService';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

export class IdomooAssetConfig {
  /** The line below a video, which invites to its landing page. */
  invitation = 'Made just for you';
}

export class IdomooAssetConfigProvider {
  readonly assetKey = DynamicAssetKey.IdomooLandingPage;
  private readonly dynamicAssetsService = inject(IDynamicAssetsService);

  getIdomooAssetConfigAsync() {
    return this.dynamicAssetsService.getObjectAssetWithCache(IdomooAssetConfig, this.assetKey, 'config');
  }
}
