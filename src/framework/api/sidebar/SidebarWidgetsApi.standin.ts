import { answers } from '#standin/answers';
import { FeatureType } from '../../enums/FeatureType';
import { SidebarWidgetType, SidebarWidgetTypeTools } from '../../enums/SidebarWidgetType';
import { SidebarWidgetsApi } from './SidebarWidgetsApi';

/** Every kind has a place; whether a widget shows is up to the switches of its feature. */
export default answers(
  SidebarWidgetsApi,
  {
    getWidgetsAsync: () => ({
      widgets: SidebarWidgetTypeTools.members
        .filter((type) => type !== SidebarWidgetType.None)
        .map((type, priority) => ({ type, priority })),
    }),
  },
  { features: [FeatureType.MachineDynamicContestPanel] },
); // Without it no feature has a panel beside the machines.
