import { inject } from '#core/di/inject';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IEventStream } from '#net/eventstream/IEventStream';

export class PalaceAnalyticsTracker {
  private readonly eventStream = inject(IEventStream);

  trackCompletePalace() {
    this.eventStream.write(EventStreamEventFactory.completePalace());
  }
}
