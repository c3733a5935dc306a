import { inject } from '../../../core/di/inject';
import type { Event } from '../../../net/eventstream/Event';
import type { IEventSender } from '../../../net/eventstream/IEventSender';
import { EventStreamApi } from './EventStreamApi';

export class EventSender implements IEventSender {
  private readonly api = inject(EventStreamApi);

  async sendAsync(events: readonly Event[]) {
    await this.api.sendEvents(events.map(({ name, fields }) => ({ ...Object.fromEntries(fields), event_name: name })));
  }
}
