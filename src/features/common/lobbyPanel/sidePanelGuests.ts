import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SidePanelTabButtonUiControl } from '../boost/SidePanelTabButtonUiControl';

/** While it is on, the features that have a tab in the side panel need no button in the dock. */
export interface ILobbySidePanelGate {
  readonly isEnabled: boolean;
}
export const ILobbySidePanelGate = service<ILobbySidePanelGate>('ILobbySidePanelGate');

export class MenuTooltipClickedEvent {}
/** The server offers videos, so their tab may join the panel. */
export class LobbySidePanelAdvertisingWheelEnabledEvent {}

/** Each side panel gets a new one. */
export interface IAdvertisingWheelManager {
  readonly advertisingWheelFeatureEnabled: boolean;
  /** None until the server has offered videos. */
  readonly adsWheelTabButton: SidePanelTabButtonUiControl | undefined;
  initAdvertisingWheel(tab: SidePanelTabButtonUiControl, token: CancellationToken): void;
  dispose(): void;
}
export const IAdvertisingWheelManager = service<IAdvertisingWheelManager>('IAdvertisingWheelManager');

export interface ISubscriptionChecker {
  hasSubscriptionForCancellationAsync(): Promise<boolean>;
  showSettingsPopupAsync(token: CancellationToken): Promise<void>;
}
export const ISubscriptionChecker = service<ISubscriptionChecker>('ISubscriptionChecker');

export interface ICustomerSupport {
  openAsync(): Promise<void>;
}
// Unprovided: no server has a customer support, so the menu and the profile hide its button.
export const ICustomerSupport = service<ICustomerSupport>('ICustomerSupport');
