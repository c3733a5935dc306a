import { service } from '#core/di/service';
import type { Event } from './Event';

export interface IEventSender {
  /** Posts one batch of completed events; fails when it did not arrive. */
  sendAsync(events: readonly Event[]): Promise<void>;
}
export const IEventSender = service<IEventSender>('IEventSender');
