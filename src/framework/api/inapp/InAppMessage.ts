import { date, int, nullable, record, string } from '../../../core/records/fields';
import { InAppEventsTools } from '../core/InAppEvents';
import { InAppMessageDataDto } from './InAppMessageDataDto';

/** A marketing message that the server has assigned to the player. */
export class InAppMessage {
  id = int();
  /** Of its picture. */
  url = string();
  expiration = date();
  eventType = nullable(InAppEventsTools);
  isForPaymentPage = false;
  data = record(InAppMessageDataDto, new InAppMessageDataDto());

  get isExpired(): boolean {
    return this.expiration !== undefined && this.expiration.getTime() <= Date.now();
  }
}
