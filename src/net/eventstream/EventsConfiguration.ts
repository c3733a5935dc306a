import type { IFieldDefinition } from './fieldDefinitions';

export class EventDefinition {
  constructor(
    readonly name: string,
    readonly fields = new Map<string, IFieldDefinition>(),
    /** The share of the players, 0 to 100, who send the event. */
    public percent = 0,
  ) {}
}

export class EventsConfiguration {
  /** In the place of a name: the definition of all events that have none of their own. */
  static readonly OTHER_EVENTS = '*';

  constructor(
    readonly allEvents = new Map<string, EventDefinition>(),
    /** Added to every event from the ambient context. */
    readonly ambientFieldDefinitions = new Map<string, IFieldDefinition>(),
  ) {}

  /** Returns nothing for an event that is not to be sent. */
  definitionOf(name: string): EventDefinition | undefined {
    return this.allEvents.get(name) ?? this.allEvents.get(EventsConfiguration.OTHER_EVENTS);
  }
}
