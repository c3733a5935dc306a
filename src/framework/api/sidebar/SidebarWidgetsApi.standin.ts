import { answers } from '#standin/answers';
import { SidebarWidgetType, SidebarWidgetTypeTools } from '../../enums/SidebarWidgetType';
import { SidebarWidgetsApi } from './SidebarWidgetsApi';

/** Every kind has a place; whether a widget shows is up to the switches of its feature. */
export default answers(SidebarWidgetsApi, {
  getWidgetsAsync: () => ({
    widgets: SidebarWidgetTypeTools.members
      .filter((type) => type !== SidebarWidgetType.None)
      .map((type, priority) => ({ type, priority })),
  }),
});
