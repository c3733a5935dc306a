import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { IWidgetController } from '../IWidgetParams';
import { type IScrollSign, ScrollableWidgetsHolder } from './ScrollableWidgetsHolder';
import { SidebarWidgetHolder } from './SidebarWidgetHolder';

/** Keeps the widgets in the order of their priorities, in a column that scrolls. */
export class WidgetPriorityManager extends SidebarWidgetHolder {
  private readonly column: ScrollableWidgetsHolder;

  constructor(
    holder: ContainerNode,
    /** The kinds, from top to bottom. */
    private readonly order: readonly SidebarWidgetType[],
    token: CancellationToken,
    scrollSign: IScrollSign,
  ) {
    super(holder);
    this.column = new ScrollableWidgetsHolder(holder, this.widgets, token, scrollSign);
  }

  override isInSight(widget: IWidgetController) {
    return super.isInSight(widget) && this.column.shows(widget);
  }

  override setSidebarWidgetsCollapsed() {
    this.column.setCollapsed(true);
  }

  override setSidebarWidgetsExpanded() {
    this.column.setCollapsed(false);
  }

  override async scrollToAsync(position: number) {
    this.column.bringIntoView(position);
    await this.column.updateWidgetsStatusAsync(0);
  }

  override dispose() {
    this.column.dispose();
    for (const widget of this.widgets.splice(0)) widget.updateScrolling.remove(this.column.layOut, this.column);
  }

  protected override onInserted(widget: IWidgetController) {
    const placeOf = ({ supportedWidget }: IWidgetController) => this.order.indexOf(supportedWidget);
    this.widgets.sort((one, other) => placeOf(one) - placeOf(other));
    widget.updateScrolling.add(this.column.layOut, this.column);
    this.column.layOut();
  }

  protected override onRemoved(widget: IWidgetController) {
    widget.updateScrolling.remove(this.column.layOut, this.column);
    this.column.layOut();
  }
}
