import type { Signal } from '#core/signals/Signal';
import type { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { WidgetUiControlBase } from './WidgetUiControlBase';

/** What the sidebar knows of a widget. */
export interface IWidgetController {
  readonly supportedWidget: SidebarWidgetType;
  readonly isWidgetHidden: boolean;
  readonly isToasterOpen: boolean;
  /** The widget raises it when the column must be laid out again, and the column when it has scrolled. */
  readonly updateScrolling: Signal;
  getUiControl(): WidgetUiControlBase | undefined;
  closeToaster(): void;
}

/** Holds the widgets that are on the sidebar. */
export interface IWidgetPriorityManager {
  /** The kinds of the inserted widgets, from top to bottom. */
  readonly widgetsOnScreen: readonly SidebarWidgetType[];
  /** Whether the column shows the widget now: it may be collapsed, or have scrolled. */
  isInSight(widget: IWidgetController): boolean;
  tryInsertWidgetAsync(widget: IWidgetController): Promise<void>;
  /** Also disposes the widget's control. */
  tryRemoveWidgetAsync(kind: SidebarWidgetType): Promise<void>;
  setSidebarWidgetsCollapsed(): void;
  setSidebarWidgetsExpanded(): void;
  scrollToAsync(position: number): Promise<void>;
  dispose(): void;
}

/** What the sidebar's panel offers to its widgets. */
export interface IWidgetSidePanel {
  /** Flying items take turns through it. */
  readonly flyingAnimationLock: AsyncSemaphore;
  /** News take turns through it. */
  readonly newsLock: AsyncSemaphore;
  /** The player has nothing else to look at, so that a toaster may open unasked. */
  readonly isCalm: boolean;
  /** Lies over the column, and does not cut off what leaves it. */
  readonly overlayHolder: ContainerNode;
}

export class WidgetInfo {
  constructor(
    readonly widgetType: SidebarWidgetType,
    /** The lowest stands first. */
    readonly priority: number,
  ) {}
}

export class SlotWidgetParams {
  constructor(
    readonly gameSubType: GameSubType,
    readonly priorityManager: IWidgetPriorityManager,
    readonly widgetInfo: WidgetInfo,
    readonly sidePanel: IWidgetSidePanel,
  ) {}
}
export type IWidgetParams = SlotWidgetParams;
