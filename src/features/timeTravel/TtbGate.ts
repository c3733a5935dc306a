import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class TtbAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.UnifiedBenefitIcons, RemoteAssetsType.TimeTravelBonus];
}

export class TtbGate extends featureGate({ all: [FeatureType.TimeTravelBonus], assets: TtbAssetsChecker }) {}
