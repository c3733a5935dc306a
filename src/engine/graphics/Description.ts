import { ValueRecord } from '#core/records/ValueRecord';

interface Value {
  copyFrom(other: unknown): unknown;
  equals(other: unknown): boolean;
}
type Fields = Record<string, unknown>;

const isValue = (field: unknown): field is Value => typeof field === 'object' && field !== null && 'copyFrom' in field;

/** A value record whose vectors, rectangles and matrices are values too: they are copied in place and compared. */
export abstract class Description extends ValueRecord {
  override copyFrom(other: Partial<this>) {
    return this.assign(other);
  }

  equals(other: this) {
    for (const name in this) {
      const own = this[name];
      if (!(isValue(own) ? own.equals(other[name]) : own === other[name])) return false;
    }
    return true;
  }

  override equalsUntyped(other: unknown) {
    return other instanceof this.constructor && this.equals(other as this);
  }

  protected assign(fields: object | undefined) {
    for (const [name, value] of Object.entries(fields ?? {})) {
      const own = (this as Fields)[name];
      if (isValue(own)) own.copyFrom(value);
      else (this as Fields)[name] = value;
    }
    return this;
  }
}
