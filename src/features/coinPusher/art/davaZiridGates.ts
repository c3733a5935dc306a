import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';

export class DavaZiridAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.UnifiedBenefitIcons,
    RemoteAssetsType.BenefitIcons,
    RemoteAssetsType.DavaZirid,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.DavaZirid;
}
export class DavaZiridFeatureReadyController extends featureGate({
  all: [FeatureType.DavaZiridFeature],
  assets: DavaZiridAssetsChecker,
}) {}
export { DavaZiridFeatureReadyController as IDavaZiridFeatureReadyController };

export class DavaZiridDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.DavaZirid, {
  DavaZirid: [DynamicAssetStructureType.DavaZiridMandatory, DynamicAssetStructureType.DavaZirid],
}) {}
