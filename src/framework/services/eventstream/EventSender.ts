import { inject } from '#core/di/inject';
import { InvalidOperationException } from '#core/errors';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import type { Event } from '#net/eventstream/Event';
import type { IEventSender } from '#net/eventstream/IEventSender';
import { EventStreamApi } from './EventStreamApi';

const MAX_WAITING_BATCHES = 500;

/** Posts one batch at a time: they arrive in order, and a slow server holds only one of the host's few connections. */
export class EventSender implements IEventSender {
  private readonly api = inject(EventStreamApi);
  private readonly turn = new AsyncSemaphore();
  private waitingBatches = 0;

  async sendAsync(events: readonly Event[]) {
    if (this.waitingBatches >= MAX_WAITING_BATCHES) throw new InvalidOperationException('Too many events wait');
    this.waitingBatches++;
    using _ = await this.turn.lockAsync();
    this.waitingBatches--;
    await this.api.sendEvents(events.map(({ name, fields }) => ({ ...Object.fromEntries(fields), event_name: name })));
  }
}
