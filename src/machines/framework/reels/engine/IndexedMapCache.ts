/** A fixed number of maps, one for each index. */
export class IndexedMapCache<K, V> {
  private readonly maps: Map<K, V>[];

  constructor(count: number) {
    this.maps = Array.from({ length: count }, () => new Map<K, V>());
  }

  get(index: number, key: K): V | undefined {
    return this.maps[index]!.get(key);
  }

  /** Also returns nothing for an index that has no map. */
  tryGet(index: number, key: K): V | undefined {
    return this.maps[index]?.get(key);
  }

  set(index: number, key: K, value: V): V {
    this.maps[index]!.set(key, value);
    return value;
  }

  entries(index: number): [K, V][] {
    return [...this.maps[index]!];
  }

  remove(index: number, key: K): boolean {
    return this.maps[index]!.delete(key);
  }
}
