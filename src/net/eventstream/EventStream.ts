import { getPersistentHash } from '#core/hashes';
import type { AmbientContext } from './AmbientContext';
import type { IEventDispatcher } from './BufferingEventDispatcher';
import { Event } from './Event';
import type { EventDefinition, EventsConfiguration } from './EventsConfiguration';
import type { EventStreamSettings } from './EventStreamSettings';
import type { IFieldSource } from './fieldDefinitions';

/** Completes each event with the fields that the configuration defines, and dispatches those that are to be sent. */
export class EventStream {
  constructor(
    private readonly ambientContext: AmbientContext,
    private readonly dispatcher: IEventDispatcher,
    private readonly settings: EventStreamSettings,
    private readonly configuration: EventsConfiguration,
  ) {}

  write(event: Event) {
    const definition = this.configuration.definitionOf(event.name);
    if (!this.settings.isEnabled || !definition || !this.isInSample(definition)) return;
    this.dispatcher.dispatch(this.complete(event, definition));
  }

  flush() {
    this.dispatcher.flush();
  }

  /** Decides by player and not by chance, so that whoever sends one step of a funnel also sends the others. */
  private isInSample({ percent }: EventDefinition): boolean {
    const place = (getPersistentHash(String(this.ambientContext.userSeed)) >>> 0) % 10_000;
    return !this.settings.isSamplingEnabled || place < percent * 100;
  }

  /** The ambient fields never replace a written one; those of the event's definition do. */
  private complete({ name, fields }: Event, definition: EventDefinition): Event {
    const ambient = this.ambientContext;
    const completed = new Event(name, fields);
    const source: IFieldSource = {
      getValue: (field) => completed.fields.get(field) ?? ambient.getValue(field) ?? ambient.evaluate(field),
      evaluate: (field) => ambient.evaluate(field),
    };
    for (const [field, ambientField] of this.configuration.ambientFieldDefinitions) {
      completed.fields.set(field, fields.get(field) ?? ambientField.valueIn(source));
    }
    for (const [field, ownField] of definition.fields) completed.fields.set(field, ownField.valueIn(source));
    return completed;
  }
}
