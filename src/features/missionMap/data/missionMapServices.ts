import type { IZuviZezoravavFeatureInfo } from '#app/stages/machineServices';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { SkuId } from '#framework/enums/SkuId';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { RewardBehaviorBase } from '../../common/rewards/behaviors/rewardBehaviors';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../../common/sidePanel/sidePanelFactory';
import { ZuviZezoravavUpdateSpeedBoosterEvent } from './missionMapMessages';
import { IZuviZezoravavGameData } from './ZuviZezoravavGameDataService';

export class ZuviZezoravavAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.ZuviZezoravav,
    RemoteAssetsType.BenefitIcons,
    RemoteAssetsType.UnifiedBenefitIcons,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.ZuviZezoravav;
}

/** The art of each mission has a pack of its own. So it is there only after the mission was read, also in a machine. */
export class ZuviZezoravavDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.ZuviZezoravav) {
  private readonly data = inject(IZuviZezoravavGameData);
  private readonly features = inject(IFeaturesChecker);

  override async getDynamicAssetsInfo() {
    if (!this.features.isEnabled(FeatureType.ZuviZezoravavMain)) return new Map();
    await this.data.ensureReadAsync();
    return new Map([
      [DynamicAssetKey.ZuviZezoravav + this.data.getMissionAssetKey(), [DynamicAssetStructureType.Default]],
    ]);
  }
}

export class ZuviZezoravavGate extends featureGate({
  all: [FeatureType.ZuviZezoravavMain],
  maintenance: [FeatureType.ZuviZezoravavMaintenance],
  assets: ZuviZezoravavAssetsChecker,
}) {}

export class ZuviZezoravavFeatureInfo implements IZuviZezoravavFeatureInfo {
  private readonly features = inject(IFeaturesChecker);
  private readonly log = new Logger('ZuviZezoravavFeatureInfo');

  logInfoSegmented(text: string) {
    if (this.features.isEnabled(FeatureType.ZuviZezoravavExtraLogs)) this.log.info(`RTRRM ${text}`);
  }
}

export class ZuviZezoravavPanelFactory extends sidePanelFactory(
  ZuviZezoravavGate,
  async () => (await import('../panel/ZuviZezoravavSidePanelController')).ZuviZezoravavSidePanelController,
) {}

export class ZuviZezoravavWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.ZuviZezoravav, {
  all: [FeatureType.ZuviZezoravavMain],
}) {
  private readonly data = inject(IZuviZezoravavGameData);
  override readonly changed = this.data.featureDataUpdated;

  override isEnabled() {
    return super.isEnabled() && this.data.isFeatureReadyToStart && !this.data.isMissionExpired;
  }

  override async ensureReadAsync() {
    if (super.isEnabled()) await this.data.ensureReadAsync();
  }
}
export class ZuviZezoravavWidgetFactory extends widgetFactory(
  ZuviZezoravavWidgetEnabledChecker,
  async () => (await import('../panel/ZuviZezoravavWidgetController')).ZuviZezoravavWidgetController,
) {}

/** A booster that was won or bought anywhere runs at once. */
export class ZuviZezoravavBoosterRewardBehavior extends RewardBehaviorBase {
  protected readonly skuIds = [SkuId.ZuviZezoravavBooster];

  async proceedReward() {
    this.events.sendMessage(new ZuviZezoravavUpdateSpeedBoosterEvent());
  }
}
