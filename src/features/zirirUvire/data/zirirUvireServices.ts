import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { list } from '#core/records/fields';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { featureArt, whole } from '#framework/assets/FeatureArt';
import { featureGate } from '#framework/assets/FeatureGate';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../../common/sidePanel/sidePanelFactory';

export class ZirirUvireAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.ZirirUvire, RemoteAssetsType.UnifiedBenefitIcons];
}
export class ZirirUvireGate extends featureGate({ all: [FeatureType.ZirirUvire], assets: ZirirUvireAssetsChecker }) {}

export class ZirirUvireExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.ZirirUvire,
  feature: 'Safe Heist',
}) {}

/** The texts that the panel and the widget say of a safe, one for each number of cracked digits. */
class ZirirUvireDialog {
  boardId = 0;
  texts = list(String, []);
}
export class ZirirUvireDialogs {
  tooltipMessages = list(ZirirUvireDialog, []);

  /** Returns nothing where the safe has no such text. */
  textOf(safeId: number, digitsCount: number): string | undefined {
    return this.tooltipMessages.find(({ boardId }) => boardId === safeId)?.texts[digitsCount];
  }
}
export class ZirirUvireAssetsProvider extends featureArt(
  { key: DynamicAssetKey.ZirirUvire },
  { getVegasDialogsAsync: whole('Art_Dialogs', ZirirUvireDialogs) },
) {}
export { ZirirUvireAssetsProvider as IZirirUvireAssetsProvider };

export class ZirirUvirePanelFactory extends sidePanelFactory(
  ZirirUvireGate,
  async () => (await import('../panel/ZirirUvireLeftSidePanelController')).ZirirUvireLeftSidePanelController,
) {}
export class ZirirUvireWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.ZirirUvire, {
  all: [FeatureType.ZirirUvire],
}) {}
export class ZirirUvireWidgetFactory extends widgetFactory(
  ZirirUvireWidgetEnabledChecker,
  async () => (await import('../widget/ZirirUvireWidgetController')).ZirirUvireWidgetController,
) {}
