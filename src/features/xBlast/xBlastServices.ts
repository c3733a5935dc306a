import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { SlotBoardGameFeatureReadyController } from '../common/barGames/SlotBoardGameFeatureReadyController';
import { widgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../common/sidebar/WidgetEnabledChecker';
import { sidePanelFactory } from '../common/sidePanel/sidePanelFactory';

const switches = { any: [FeatureType.BlastGameFeature, FeatureType.XBlast2] };

export class XBlastFeatureReadyController extends SlotBoardGameFeatureReadyController {
  constructor() {
    super(switches, RemoteAssetsType.XBlast);
  }
}

export class XBlastPanelFactory extends sidePanelFactory(
  XBlastFeatureReadyController,
  async () => (await import('./panel/XBlastProgressPanelController')).XBlastProgressPanelController,
) {}

export class RushWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Rush, switches) {}

export class RushWidgetFactory extends widgetFactory(
  RushWidgetEnabledChecker,
  async () => (await import('./panel/RushWidgetController')).RushWidgetController,
) {}
