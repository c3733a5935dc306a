type Fields = Record<string, unknown>;

/**
 * A record that is copied and compared by its fields. Nested value records are copied too; all other objects are
 * shared.
 */
export abstract class ValueRecord {
  clone(): this {
    return new (this.constructor as new () => this)().copyFrom(this);
  }

  copyFrom(other: this): this {
    for (const [name, value] of Object.entries(other)) {
      (this as Fields)[name] = value instanceof ValueRecord || isValue(value) ? value.clone() : value;
    }
    return this;
  }

  equalsUntyped(other: unknown): boolean {
    if (!(other instanceof ValueRecord) || other.constructor !== this.constructor) return false;
    return Object.entries(this).every(([name, value]) => areEqual(value, (other as unknown as Fields)[name]));
  }
}

/** Vectors, sizes and rectangles copy and compare themselves. */
function isValue(value: unknown): value is { clone(): unknown; equals(other: unknown): boolean } {
  return typeof value === 'object' && value !== null && 'clone' in value && 'equals' in value;
}

function areEqual(a: unknown, b: unknown): boolean {
  if (a instanceof ValueRecord) return a.equalsUntyped(b);
  if (isValue(a)) return b instanceof a.constructor && a.equals(b);
  return a instanceof Date && b instanceof Date ? a.getTime() === b.getTime() : a === b;
}
