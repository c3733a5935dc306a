import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync } from '#core/tasks/tasks';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { tabButtonFactory, UserCenterTabButtonType } from '../common/bottomPanel/tabButtons';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';

export class SnapsAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [
    RemoteAssetsType.Raraz,
    RemoteAssetsType.BenefitIcons,
    RemoteAssetsType.UnifiedBenefitIcons,
  ];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.Raraz;
}

export class SnapsFeatureReadyController extends featureGate({
  all: [FeatureType.Raraz],
  assets: SnapsAssetsChecker,
}) {}
export { SnapsFeatureReadyController as ISnapsFeatureReadyController };

export class SnapsPanelFactory extends sidePanelFactory(
  SnapsFeatureReadyController,
  async () => (await import('./trail/SnapsSidePanelController')).SnapsSidePanelController,
) {}

export class SnapsWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Raraz) {
  private readonly gate = inject(SnapsFeatureReadyController);

  override isEnabled() {
    return this.gate.isFeatureEnabled && !this.gate.isFeatureUnderMaintenance;
  }
}
export class SnapsWidgetFactory extends widgetFactory(
  SnapsWidgetEnabledChecker,
  async () => (await import('./trail/SnapsWidgetController')).SnapsWidgetController,
) {}

export class SnapsTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.Snaps,
  SnapsFeatureReadyController,
  async () => (await import('./album/SnapsTabButton')).SnapsTabButtonController,
) {}

/** Where the album was opened from; it closes towards that button. */
export class AlbumButtonLocation {
  albumButtonPosition: IPoint | undefined;
}
export { AlbumButtonLocation as IAlbumButtonLocation };

export const snapsWalkthroughName = 'snaps-walkthrough';

/** Whether the server still has the walkthrough for the player. */
export class SnapsWalkthroughService {
  isWalkthroughAvailable = false;
  private readonly tutorials = inject(ITutorialController);

  async loadAsync(token?: CancellationToken) {
    const step = await guardAsync(this, 'Could not ask for the walkthrough', () =>
      this.tutorials.nextTutorialStepAsync(snapsWalkthroughName, token),
    );
    this.isWalkthroughAvailable = !!step;
  }
}
export { SnapsWalkthroughService as ISnapsWalkthroughService };
