import { enumOf, list } from '../../../core/records/fields';
import { get, orNone, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';
import { SidebarWidgetType, SidebarWidgetTypeTools } from '../core/SidebarWidgetType';

export class SidebarWidgetDto {
  /** `None` for a kind that this client does not know. */
  type = enumOf(SidebarWidgetTypeTools, SidebarWidgetType.None);
  /** The lowest stands first. */
  priority = 0;
}

export class SidebarWidgetsResponse {
  widgets = list(SidebarWidgetDto, []);
}

export class SidebarWidgetsApi extends restApi(
  ServerType.SidebarWidgets,
  {
    getWidgetsAsync: orNone(get('widgets', SidebarWidgetsResponse)),
  },
  { wrapped: true },
) {}
export { SidebarWidgetsApi as ISidebarWidgetsApi };
