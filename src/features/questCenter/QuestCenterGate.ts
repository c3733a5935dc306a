import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { tabSwitches } from '../common/quests/questCenterServices';

export class QuestCenterAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.UnifiedBenefitIcons,
    RemoteAssetsType.BenefitIcons,
    RemoteAssetsType.QuestCenter,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.QuestCenter;
}

export class QuestCenterGate extends featureGate({
  all: [FeatureType.QuestCenterMainFeature],
  any: Object.values(tabSwitches),
  maintenance: [FeatureType.Challenges2Maintenance],
  assets: QuestCenterAssetsChecker,
}) {}
/** The server's pack for the pass is read ahead like the others. */
export class PrimePassDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.PrimePass, {
  PrimePass: [DynamicAssetStructureType.PrimePass],
}) {}
