import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';

class PalaceWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Palace, {
  all: [FeatureType.Palace, FeatureType.PalaceInProgress, FeatureType.PalaceWidget],
}) {}

export class PalaceWidgetFactory extends widgetFactory(
  PalaceWidgetEnabledChecker,
  async () => (await import('./PalaceWidgetController')).PalaceWidgetController,
) {}
