/** Single values that the components of a machine hand to each other under a tag. */
export class TaggedDataStore {
  private readonly values = new Map<string, unknown>();

  set(tag: string, value: unknown) {
    this.values.set(tag, value);
  }

  containsTag(tag: string): boolean {
    return this.values.has(tag);
  }

  /** The type is the caller's claim; the store does not check it. */
  get<T>(tag: string): T | undefined {
    return this.values.get(tag) as T | undefined;
  }

  clear(tag: string) {
    this.values.delete(tag);
  }

  clearAll() {
    this.values.clear();
  }
}
export { TaggedDataStore as ISlotSharedDataStorage };
