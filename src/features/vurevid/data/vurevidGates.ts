import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class VurevidAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.Vurevid,
    RemoteAssetsType.Vurevid2,
    RemoteAssetsType.BenefitIcons,
    RemoteAssetsType.UnifiedBenefitIcons,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.Vurevid;
}

export class VurevidGate extends featureGate({ all: [FeatureType.Vurevid], assets: VurevidAssetsChecker }) {}
