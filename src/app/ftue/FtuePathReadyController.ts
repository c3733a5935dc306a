import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class FtueAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.Ftue, RemoteAssetsType.UnifiedBenefitIcons];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.Ftue;
}

export class FtuePathReadyController extends featureGate({ all: [FeatureType.FtuePath], assets: FtueAssetsChecker }) {
  /** Tells whether the popups can be shown, and hurries their packages when they cannot. */
  async checkFtuePopupAssetsAsync() {
    if (!this.isFeatureAssetsReady) this.hurry();
    return this.isFeatureAssetsReady;
  }
}
