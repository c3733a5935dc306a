import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { InvalidOperationException } from '#core/errors';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import { delay } from '#core/tasks/tasks';
import type { Event } from '#net/eventstream/Event';
import type { IEventSender } from '#net/eventstream/IEventSender';
import { EventStreamApi } from './EventStreamApi';

const MAX_WAITING_BATCHES = 500;
/** Without a line, each failure brings events of its own, which would fail as fast as they come. */
const pauseAfterFailure = SECOND;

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
    try {
      await this.api.sendEvents(
        events.map(({ name, fields }) => ({ ...Object.fromEntries(fields), event_name: name })),
      );
    } catch (error) {
      await delay(pauseAfterFailure);
      throw error;
    }
  }
}
