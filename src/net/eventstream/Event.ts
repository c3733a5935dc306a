export type EventValue = string | number | boolean | undefined;
export type EventFields = Iterable<readonly [name: string, value: EventValue]>;

/** One analytics event. A field that is given again keeps its place and takes the new value. */
export class Event {
  readonly fields: Map<string, EventValue>;

  constructor(
    readonly name: string,
    fields: EventFields = [],
  ) {
    this.fields = new Map(fields);
  }

  /** A new event with more fields; this one stays as it is. */
  with(fields: EventFields): Event;
  with(name: string, value: EventValue): Event;

  with(added: EventFields | string, value?: EventValue): Event {
    return new Event(this.name, [...this.fields, ...(typeof added === 'string' ? [[added, value] as const] : added)]);
  }

  toString(): string {
    return `Event ${this.name}`;
  }
}
