import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class DozaZovavAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.DozaZovav, RemoteAssetsType.UnifiedBenefitIcons];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.DozaZovav;
}

export class DozaZovavFeatureReadyController extends featureGate({
  all: [FeatureType.DozaZovav],
  assets: DozaZovavAssetsChecker,
}) {
  /** The toaster also needs a place to stand, which its launcher knows. */
  get isToasterReady(): boolean {
    return this.isFeatureReady;
  }
}
export { DozaZovavFeatureReadyController as IDozaZovavFeatureReadyController };
