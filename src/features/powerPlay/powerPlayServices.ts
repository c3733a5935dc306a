import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { dynamicAssetsInfo } from '#framework/assets/dynamic/dynamicAssetsInfo';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetsContentLoaderType } from '#framework/enums/DynamicAssetsContentLoaderType';
import { DynamicAssetStructureType } from '#framework/enums/DynamicAssetStructureType';
import { DynamicAssetType } from '#framework/enums/DynamicAssetType';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';

export class PowerPlayExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.PowerPlay,
  feature: 'Power Play',
}) {}

export class PowerPlayAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.PowerPlay];
  override readonly dynamicAssetsContentLoaderType = DynamicAssetsContentLoaderType.PowerPlay;
}

export class PowerPlayDynamicAssetsInfoProvider extends dynamicAssetsInfo(DynamicAssetType.PowerPlay, {
  PowerPlay: [DynamicAssetStructureType.PowerPlayMandatory],
}) {}

export class PowerPlayFeatureReadyController extends featureGate({
  all: [FeatureType.PowerPlay],
  assets: PowerPlayAssetsChecker,
}) {}
export { PowerPlayFeatureReadyController as IPowerPlayFeatureReadyController };

export class PowerPlayWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.PowerPlay, {
  all: [FeatureType.PowerPlay],
}) {}
export class PowerPlayWidgetControllerFactory extends widgetFactory(
  PowerPlayWidgetEnabledChecker,
  async () => (await import('./PowerPlayWidgetController')).PowerPlayWidgetController,
) {}

/** The packages may have changed, or the feature was switched off. */
export class PowerPlayUpdateWidgetStateEvent {}
