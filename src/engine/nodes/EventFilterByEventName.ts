import { Signal } from '#core/signals/Signal';
import { type Event, ParamEvent } from './events';

/** Sees the named events of a node before its state machine does. It cannot stop them. */
export interface IEventFilter {
  filterEvent(event: Event): void;
}

/** Tells when a scene raises the event of one name. */
export class EventFilterByEventName implements IEventFilter {
  readonly onEvent = new Signal();

  constructor(
    readonly eventName: string,
    handler?: () => unknown,
  ) {
    if (handler) this.onEvent.add(handler, this);
  }

  filterEvent(event: Event) {
    if (event instanceof ParamEvent && event.param === this.eventName) this.onEvent.emit();
  }
}
