import { Event, type EventValue } from '#net/eventstream/Event';
import type { IEventSender } from '#net/eventstream/IEventSender';

export class KeyValuePair {
  constructor(
    readonly key: string,
    readonly value: EventValue,
  ) {}

  equals(other: KeyValuePair): boolean {
    return this.key === other.key && this.value === other.value;
  }

  toString(): string {
    return `${this.key}: ${this.value}`;
  }
}

const eventOf = (name: string, ...pairs: KeyValuePair[]) =>
  new Event(
    name,
    pairs.map(({ key, value }) => [key, value]),
  );

export class EsEventsInternal {
  static configSource(configType: string, configSource: string): Event {
    return eventOf(
      'config_source',
      new KeyValuePair('config_type', configType),
      new KeyValuePair('config_source', configSource),
    );
  }
}

type SendEvents = (events: readonly Event[], callback: (isSent: boolean) => void) => void;

/** Lets a function with a callback be the sender of a `BufferingEventDispatcher`. */
export class DelegateEventSender implements IEventSender {
  constructor(readonly sendEvents: SendEvents) {}

  async sendAsync(events: readonly Event[]) {
    if (!(await new Promise((callback) => this.sendEvents(events, callback)))) {
      throw new Error('The events did not arrive');
    }
  }
}
