import type { Event } from './Event';
import type { IEventSender } from './IEventSender';

export interface IEventDispatcher {
  dispatch(event: Event): void;
  flush(): void;
}

/** Hands events to the sender in batches. A batch that does not arrive is lost: nobody waits for analytics. */
export class BufferingEventDispatcher implements IEventDispatcher {
  maxQueueSize = 10;
  private readonly queue: Event[] = [];

  constructor(private readonly sender: IEventSender) {}

  dispatch(event: Event) {
    if (this.queue.push(event) >= this.maxQueueSize) this.flush();
  }

  flush() {
    if (this.queue.length > 0) this.sender.sendAsync(this.queue.splice(0)).catch(() => {});
  }

  dispose() {
    this.flush();
  }
}
