/** Header names count without case. Several values of one name are joined, as phones keep only the last one set. */
export class HttpHeaders {
  private readonly byName = new Map<string, readonly [name: string, value: string]>();

  constructor(entries: Iterable<readonly [name: string, value: string]> = []) {
    for (const [name, value] of entries) this.add(name, value);
  }

  get(name: string): string | undefined {
    return this.byName.get(name.toLowerCase())?.[1];
  }

  /** Adds one more value. */
  add(name: string, value: string) {
    const earlier = this.get(name);
    this.set(name, earlier === undefined ? value : `${earlier}, ${value}`);
  }

  set(name: string, value: string) {
    this.byName.set(name.toLowerCase(), [name, value]);
  }

  clear() {
    this.byName.clear();
  }

  [Symbol.iterator]() {
    return this.byName.values();
  }
}
