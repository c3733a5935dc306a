import { service } from '#core/di/service';
import type { Handle } from '#core/tasks/Handle';
import type { OverlaySettings } from './OverlaySettings';

export interface OverlayOrder {
  /** Tells developers who keeps the player waiting. */
  readonly name?: string;
  readonly settings?: OverlaySettings;
  /** Stands under the spinner. */
  readonly text?: string;
  /** Milliseconds until it can be seen; it takes the touches at once. */
  readonly delay?: number;
}

export interface IOverlayController {
  /** The name of the latest overlay that is still there; nothing when there is none. */
  readonly currentOverlayContext: string | undefined;
  /** Covers the screen until the handle is disposed. A popup that opens meanwhile stands above it. */
  showGlobalOverlay(order?: OverlayOrder): Handle;
}
export const IOverlayController = service<IOverlayController>('IOverlayController');
