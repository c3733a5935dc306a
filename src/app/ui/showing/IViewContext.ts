import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PopupLayoutBase } from '../popups/PopupLayoutBase';
import type { NodeShowingProcessors } from './IShowProcessor';

export type Showing<T> = [popup: PopupLayoutBase<T>, token?: CancellationToken, processors?: NodeShowingProcessors];

/**
 * A place where popups are shown. Each call resolves to the result that the popup closes with. Cancelling the token
 * closes the popup and rejects the call. Whoever created the popup disposes it.
 */
export interface IViewContext {
  /** Shows the popup over a dimmed screen, which takes no touches meanwhile. */
  showModalPopupV3Async<T>(...showing: Showing<T>): Promise<T>;
  showModalScreenV3Async<T>(...showing: Showing<T>): Promise<T>;
  showModalSnapshotPopupV3Async<T>(...showing: Showing<T>): Promise<T>;
  /** Shows the popup without dimming. The screen beside it can still be pressed. */
  showPopupV3Async<T>(...showing: Showing<T>): Promise<T>;
  /** Shows the popup modally, and keeps it above the modal popups that open later. */
  showForcedV3Async<T>(...showing: Showing<T>): Promise<T>;
}
