import { IEventPublisher } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { ApplicationEventType } from '../enums/ApplicationEventType';

/** A moment for which in-app messages and offers wait: `listens(this, on(ApplicationEvent, this.showOffersAsync))`. */
export class ApplicationEvent {
  constructor(readonly type: ApplicationEventType) {}
}

export class ApplicationEventsAggregator {
  private readonly eventPublisher = inject(IEventPublisher);

  /** Ends when the listeners have run, one after the other. */
  raiseEvent(type: ApplicationEventType): Promise<void> {
    return this.eventPublisher.sendMessageAsync(new ApplicationEvent(type));
  }
}
export { ApplicationEventsAggregator as IApplicationEventsAggregator };
