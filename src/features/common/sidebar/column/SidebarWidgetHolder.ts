import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { IWidgetController, IWidgetPriorityManager } from '../IWidgetParams';

/** Places widgets in one container in the order of their arrival, without priorities, collapsing or scrolling. */
export class SidebarWidgetHolder implements IWidgetPriorityManager {
  protected readonly widgets: IWidgetController[] = [];

  constructor(private readonly widgetHolder: ContainerNode) {}

  get widgetsOnScreen() {
    return this.widgets.map(({ supportedWidget }) => supportedWidget);
  }

  isInSight(widget: IWidgetController) {
    return this.widgets.includes(widget) && !widget.isWidgetHidden;
  }

  async tryInsertWidgetAsync(widget: IWidgetController) {
    const control = widget.getUiControl();
    if (!control || this.widgets.includes(widget)) return;
    this.widgets.push(widget);
    this.widgetHolder.addChild(control.rootNode);
    this.onInserted(widget);
  }

  async tryRemoveWidgetAsync(kind: SidebarWidgetType) {
    const index = this.widgetsOnScreen.indexOf(kind);
    if (index < 0) return;
    const widget = this.widgets.splice(index, 1)[0]!;
    const control = widget.getUiControl();
    if (control) this.widgetHolder.removeChild(control.rootNode);
    control?.dispose();
    this.onRemoved(widget);
  }

  setSidebarWidgetsCollapsed() {}
  setSidebarWidgetsExpanded() {}
  async scrollToAsync(_position: number) {}
  dispose() {}

  protected onInserted(_widget: IWidgetController) {}
  protected onRemoved(_widget: IWidgetController) {}
}
