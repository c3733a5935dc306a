import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class VipBoxAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.Chat];
}
export class VipBoxGate extends featureGate({ all: [FeatureType.VipBox], assets: VipBoxAssetsChecker }) {}
