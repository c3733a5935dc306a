import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class TournamentsAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.Tournaments,
    RemoteAssetsType.UnifiedBenefitIcons,
    RemoteAssetsType.BenefitIcons,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.Tournaments;
}

export class TournamentsGate extends featureGate({
  all: [FeatureType.Tournaments],
  assets: TournamentsAssetsChecker,
}) {}
