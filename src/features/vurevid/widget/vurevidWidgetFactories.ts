import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';
import { IVurevidDataService } from '../data/VurevidDataService';

/** Each generation of the race has a widget, and there is never more than one of them. */
const switches = { all: [FeatureType.Vurevid] };

export class VurevidWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Vurevid, switches) {
  private readonly dataService = inject(IVurevidDataService);

  /** A machine may open before the cycle is known. The widget waits for it then, and looks again. */
  override isEnabled() {
    const { isInitialized, isJointCycle, isRaceCycle, isJoinedToCycle } = this.dataService;
    return super.isEnabled() && (!isInitialized || isJointCycle || (isRaceCycle && isJoinedToCycle));
  }
}
export class VurevidJointWidgetEnabledChecker extends widgetEnabledChecker(SidebarWidgetType.Vurevid, switches) {
  private readonly dataService = inject(IVurevidDataService);

  override isEnabled() {
    // The widget waits for the cycle, and leaves if that is of another kind.
    return super.isEnabled() && (!this.dataService.isInitialized || this.dataService.isRegularCycle);
  }
}

export class VurevidWidgetControllerFactory extends widgetFactory(
  VurevidWidgetEnabledChecker,
  async () => (await import('./VurevidWidgetController')).VurevidWidgetController,
) {}
export class VurevidJointWidgetControllerFactory extends widgetFactory(
  VurevidJointWidgetEnabledChecker,
  async () => (await import('./VurevidJointWidgetController')).VurevidJointWidgetController,
) {}
