import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { shownOnce } from '#app/ui/walkthrough/shownOnce';
import { inject } from '#core/di/inject';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { CloudUserSettings } from '#framework/enums/CloudUserSettings';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { SkuId } from '#framework/enums/SkuId';
import { IBundlesService } from '../../common/bundles/BundlesService';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import type { SpotTheDiffStageInfo } from './spotTheDiffModels';

export class SpotTheDiffExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.SpotTheDiff,
  feature: 'Spot the difference',
}) {}

export class SpotTheDiffAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.SpotTheDiff, RemoteAssetsType.UnifiedBenefitIcons];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.SpotTheDiff;
}
export class SpotTheDiffGate extends featureGate({
  all: [FeatureType.SpotTheDiffFeature],
  assets: SpotTheDiffAssetsChecker,
}) {}

export class SpotTheDiffFtueAnimationChecker extends shownOnce(
  CloudUserSettings.SpotTheDiffFtueAnimationShown,
  'saveFtueShown',
  'checkFtueShown',
) {}
export class SpotTheDiffTutorialFtueChecker extends shownOnce(
  CloudUserSettings.SpotTheDiffFtueTutorialShown,
  'saveFtueTutorialShown',
  'checkFtueTutorialShown',
) {}

export class SpotTheDiffWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.SpotTheDiff, {
  all: [FeatureType.SpotTheDiffFeature],
}) {}
export class SpotTheDiffWidgetFactory extends widgetFactory(
  SpotTheDiffWidgetEnabledChecker,
  async () => (await import('../widget/SpotTheDiffWidgetController')).SpotTheDiffWidgetController,
) {}

/** Describes what a stage pays. */
export class SpotTheDiffStageRewardsReader {
  private readonly bundles = inject(IBundlesService);

  async getStageBundleRewardsAsync(bundleId: number): Promise<SkuRewards> {
    return (await this.bundles.getBundleWithResultAsync(bundleId))?.rewards ?? new SkuRewards();
  }

  /** The bundle's rewards and the stage's coins. */
  async getStageSkuRewards({ bundleId, coinsAmount }: SpotTheDiffStageInfo): Promise<SkuRewards> {
    const rewards = await this.getStageBundleRewardsAsync(bundleId);
    return coinsAmount > 0 ? rewards.attachReward(SkuId.Coins, { amount: coinsAmount }) : rewards;
  }
}
export { SpotTheDiffStageRewardsReader as ISpotTheDiffStageRewardsReader };
