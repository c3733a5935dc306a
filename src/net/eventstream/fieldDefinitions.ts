import type { EventValue } from './Event';

export enum FieldType {
  BOOL = 'BOOL',
  NUMBER = 'NUMBER',
  STRING = 'STRING',
}

/** What is known while an event is completed. */
export interface IFieldSource {
  /** The event's own value, else the ambient one. */
  getValue(name: string): EventValue;
  /** What the ambient function of that name gives now. */
  evaluate(name: string): EventValue;
}

/** Says where one field of an event takes its value from. */
export interface IFieldDefinition {
  readonly name: string;
  valueIn(source: IFieldSource): EventValue;
}

export class StaticFieldDefinition implements IFieldDefinition {
  constructor(
    readonly name: string,
    readonly value: NonNullable<EventValue>,
  ) {}

  valueIn() {
    return this.value;
  }

  toString(): string {
    return `${this.name} : \`${this.value}\``;
  }
}

export class DynamicFieldDefinition implements IFieldDefinition {
  constructor(
    readonly name: string,
    readonly type = FieldType.BOOL,
  ) {}

  valueIn(source: IFieldSource) {
    return convert(source.getValue(this.name), this.type);
  }

  toString(): string {
    return `${this.name} : #${this.type}`;
  }
}

export class EvaluatedFieldDefinition implements IFieldDefinition {
  constructor(
    readonly name: string,
    readonly type = FieldType.BOOL,
  ) {}

  valueIn(source: IFieldSource) {
    return convert(source.evaluate(this.name), this.type);
  }

  toString(): string {
    return `${this.name} : Func<${this.type}>`;
  }
}

export class ReferenceFieldDefinition implements IFieldDefinition {
  constructor(
    readonly name: string,
    readonly referencedField: string,
  ) {}

  valueIn(source: IFieldSource) {
    return source.getValue(this.referencedField);
  }

  toString(): string {
    return `${this.name} : @${this.referencedField}>`;
  }
}

/** A value that the type cannot hold becomes none. */
function convert(value: EventValue, type: FieldType): EventValue {
  if (value === undefined) return undefined;
  if (type === FieldType.STRING) return String(value);
  if (type === FieldType.BOOL) return Boolean(value) && value !== 'false';
  return value !== '' && Number.isFinite(Number(value)) ? Number(value) : undefined;
}
