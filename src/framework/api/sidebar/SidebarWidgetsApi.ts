import { enumOf, list } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { SidebarWidgetType, SidebarWidgetTypeTools } from '../../enums/SidebarWidgetType';
import { get, orNone, restApi } from '../pipeline/restApi';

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
