/** Says where one field of an event takes its value from. */
export interface IFieldDefinition {
  readonly name: string;
}

export class ReferenceFieldDefinition implements IFieldDefinition {
  constructor(
    readonly name: string,
    readonly referencedField: string,
  ) {}

  toString(): string {
    return `${this.name} : @${this.referencedField}>`;
  }
}

export class EventDefinition {
  constructor(
    readonly name: string,
    readonly fields = new Map<string, IFieldDefinition>(),
    /** The share of the players, 0 to 100, who send the event. */
    public percent = 0,
  ) {}
}

export class EventsConfiguration {
  constructor(
    readonly allEvents = new Map<string, EventDefinition>(),
    /** Added to every event from the ambient context. */
    readonly ambientFieldDefinitions = new Map<string, IFieldDefinition>(),
  ) {}
}
