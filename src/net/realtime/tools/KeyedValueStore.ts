export class KeyedValueStore<K, V> {
  private readonly values = new Map<K, V>();

  tryGetValue(key: K): V | undefined {
    return this.values.get(key);
  }

  getValueOrDefault(key: K, fallback: V): V {
    return this.values.get(key) ?? fallback;
  }

  setValue(key: K, value: V) {
    this.values.set(key, value);
  }
}
