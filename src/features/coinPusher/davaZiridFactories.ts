import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { tabButtonFactory, UserCenterTabButtonType } from '../common/bottomPanel/tabButtons';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import { IDavaZiridFeatureReadyController } from './art/davaZiridGates';

export class DavaZiridTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.DavaZirid,
  IDavaZiridFeatureReadyController,
  async () => (await import('./DavaZiridTabButtonController')).DavaZiridTabButtonController,
) {}

export class DavaZiridWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.DavaZirid, {
  all: [FeatureType.DavaZiridFeature],
}) {}
export class DavaZiridWidgetFactory extends widgetFactory(
  DavaZiridWidgetEnabledChecker,
  async () => (await import('./widget/DavaZiridWidgetController')).DavaZiridWidgetController,
) {}
