import { inject } from '#core/di/inject';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import { BoardGameDataProvider } from './BoardGameDataProvider';
import { infinityGames } from './infinityGames';

const anyGame = { any: infinityGames.map(({ featureType }) => featureType) };

/** Both games need the common packages, and each its own. */
export class InfinityAssetsChecker extends AssetsCheckerBase {
  private readonly provider = inject(BoardGameDataProvider);

  get neededRemoteAssets() {
    const { remoteAssetsType } = this.provider.featuredGameConfig ?? infinityGames[0];
    return [RemoteAssetsType.BenefitIcons, RemoteAssetsType.InfinityCommon, remoteAssetsType];
  }
}
export class InfinityGate extends featureGate({
  ...anyGame,
  maintenance: [FeatureType.BoardGameMaintenance],
  assets: InfinityAssetsChecker,
}) {}

export class InfinityWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Infinity, anyGame) {
  override isEnabled() {
    return super.isEnabled() && !this.featuresChecker.isEnabled(FeatureType.BoardGameMaintenance);
  }
}
export class InfinityWidgetFactory extends widgetFactory(
  InfinityWidgetEnabledChecker,
  async () => (await import('../widget/InfinityChallengeWidgetController')).InfinityChallengeWidgetController,
) {}
