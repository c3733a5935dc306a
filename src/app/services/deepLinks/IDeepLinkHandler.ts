import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { DeepLinkItem } from './DeepLinkManager';

/** Announces the links with which the host opens the client. */
export interface IDeepLinkHandler {
  readonly linkHandled: Signal<[item: DeepLinkItem]>;
  /** Asks the host for its link; one that comes later is announced then. */
  handle(): void;
}
export const IDeepLinkHandler = service<IDeepLinkHandler>('IDeepLinkHandler');
