import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';

/** Opens the toaster of that widget. */
export class OpenWidgetToasterEvent {
  constructor(readonly widgetType = SidebarWidgetType.None) {}
}

/** A widget shows content for the first time, so the panel lays the sidebar out again. */
export class UpdateWidgetsHolderEvent {}

export class UpdateWidgetsNotificationsCountEvent {}

/** The sidebar has been shown or expanded. */
export class WidgetSidebarPanelShownEvent {}

/** Dives from the panel to the widgets, with the number of kinds that have a notification. */
export class WidgetNotificationsUpdatedEvent {
  constructor(readonly count: number) {}
}
