import { inject } from '#core/di/inject';
import { messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { ISidebarWidgetsApi } from '#framework/api/sidebar/SidebarWidgetsApi';
import { SidebarWidgetType, SidebarWidgetTypeTools } from '#framework/enums/SidebarWidgetType';
import { WidgetInfo } from './IWidgetParams';

export class WidgetsDataProvider {
  private readonly api = inject(ISidebarWidgetsApi);
  private readonly log = new Logger('WidgetsDataProvider');

  /** Resolves to the kinds in the server's order. Without its answer they come in the order of the enumeration. */
  async getWidgetsAsync(token: CancellationToken): Promise<WidgetInfo[]> {
    const answer = await this.api.getWidgetsAsync(token).catch((error: unknown) => {
      if (isCanceled(error)) throw error;
      this.log.warn(`The order of the widgets is not known: ${messageOf(error)}`);
    });
    const kinds = answer?.widgets.length
      ? answer.widgets.toSorted((one, other) => one.priority - other.priority).map(({ type }) => type)
      : SidebarWidgetTypeTools.members;
    return [...new Set(kinds)]
      .filter((kind) => kind !== SidebarWidgetType.None)
      .map((kind, place) => new WidgetInfo(kind, place));
  }
}
export { WidgetsDataProvider as IWidgetsDataProvider };
