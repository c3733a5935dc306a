import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PopupLayoutBase } from '../popups/PopupLayoutBase';
import type { NodeShowingProcessors } from './IShowProcessor';

export type Showing<T> = [popup: PopupLayoutBase<T>, token?: CancellationToken, processors?: NodeShowingProcessors];

/**
 * Where popups are shown. Each call ends with what the popup closes with; a fired token closes the popup and cancels
 * the call. Whoever created the popup disposes it.
 */
export interface IViewContext {
  /** Over a dimmed screen, which takes no touches meanwhile. */
  showModalPopupV3Async<T>(...showing: Showing<T>): Promise<T>;
  showModalScreenV3Async<T>(...showing: Showing<T>): Promise<T>;
  showModalSnapshotPopupV3Async<T>(...showing: Showing<T>): Promise<T>;
  /** What lies beside the popup stays bright and can be pressed. */
  showPopupV3Async<T>(...showing: Showing<T>): Promise<T>;
  /** Modal, and above the modal popups that open later. */
  showForcedV3Async<T>(...showing: Showing<T>): Promise<T>;
}
