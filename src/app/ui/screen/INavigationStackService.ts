import { service } from '#core/di/service';
import type { Handle } from '#core/tasks/Handle';
import type { NavigationMode, NavigationSettings } from './NavigationSettings';

export interface INavigationView {
  readonly navigationSettings: NavigationSettings;
  onNavigateBack(): void;
}

/** Knows the screens and popups that are open, in the order in which they opened. */
export interface INavigationStackService {
  readonly topViewName: string | undefined;
  /** The last one is on top. */
  readonly views: readonly INavigationView[];
  registerView(view: INavigationView, mode?: NavigationMode): void;
  unregisterView(view: INavigationView): void;
  /** Keeps the back key from the views that are open now, until the handle is disposed. */
  cover(): Handle;
  /** Passes the back key to the top view. Returns false when that view does not take it. */
  navigateBack(): boolean;
}
export const INavigationStackService = service<INavigationStackService>('INavigationStackService');
