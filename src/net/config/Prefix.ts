import { NotSupportedException } from '#core/errors';

/** A set of prefixes: one bit for each name of the table that made it. */
export class Prefix {
  static readonly EMPTY = new Prefix(0);

  constructor(readonly hash: number) {}

  static merge(a: Prefix, b: Prefix) {
    return new Prefix(a.hash | b.hash);
  }

  mergeWithOther(other: Prefix) {
    return Prefix.merge(this, other);
  }

  /** More prefixes are greater; among as many, those that stand earlier in the table. */
  compareTo(other: Prefix) {
    return countBits(this.hash) - countBits(other.hash) || this.hash - other.hash;
  }

  equals(other: unknown) {
    return other instanceof Prefix && other.hash === this.hash;
  }

  getHashCode() {
    return this.hash;
  }

  toString() {
    return String(this.hash);
  }
}

const countBits = (mask: number) => (mask >>> 0).toString(2).replaceAll('0', '').length;

/** The prefixes that a configuration may use, the weightiest first. */
export class PrefixBuilder {
  private readonly names: readonly string[];

  constructor(names: readonly string[] = []) {
    if (names.length > 32) throw new NotSupportedException('Max 32 prefixes');
    this.names = [...new Set(names)];
  }

  contains(name: string) {
    return this.names.includes(name);
  }

  indexOf(name: string) {
    return this.names.indexOf(name);
  }

  create(names: readonly string[]) {
    return new Prefix(names.reduce((mask, name) => mask | this.bitOf(name), 0));
  }

  private bitOf(name: string) {
    if (!this.contains(name)) throw new NotSupportedException(`Prefix "${name}" doesn't supported`);
    return 1 << (this.names.length - this.indexOf(name) - 1);
  }
}

export class EmptyPrefixBuilder extends PrefixBuilder {
  constructor() {
    super();
  }
}
