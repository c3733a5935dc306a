import type { GameSubType } from '#framework/api/lobby/GameSubType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { WidgetToasterState } from '#framework/enums/WidgetToasterState';
import { GameOrientation } from '#framework/util/GameOrientation';

/** Asks the side panel to put a widget's toaster into that state. */
export class RequestWidgetToasterStateEvent {
  constructor(
    readonly widgetType = SidebarWidgetType.None,
    readonly toasterState = WidgetToasterState.Closed,
  ) {}
}

/** The side panel counts the widgets that have a notification. */
export class WidgetNotificationChangedEvent {
  constructor(
    readonly type = SidebarWidgetType.None,
    readonly hasNotification = false,
  ) {}
}

export class HideQuestPanelOnBonusRecoveryEvent {}

export class PowerPlayPaymentPageShowEvent {
  constructor(
    readonly machineId: number,
    /** The machine has just opened, and the player has asked for nothing. */
    readonly isUnasked = false,
  ) {}
}
export class ShowPowerPlaySlotEvent {
  constructor(
    readonly withAnimation: boolean,
    readonly currentLiquidPercent: number,
    readonly spinsLeft = 0,
  ) {}
}

export class SlotOrientationInfo {
  constructor(
    readonly gameOrientation = GameOrientation.Landscape,
    readonly gameSubType?: GameSubType,
  ) {}
}
