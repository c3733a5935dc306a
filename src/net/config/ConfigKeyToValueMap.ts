import type { ConfigKey } from './ConfigKey';

/** One place for each path, whatever the prefixes, versions and segment of its key. */
export class ConfigKeyToValueMap<T> {
  private readonly keysById = new Map<string, ConfigKey>();
  private readonly valuesById = new Map<string, T>();

  get keys() {
    return [...this.keysById.values()];
  }

  get values() {
    return [...this.valuesById.values()];
  }

  getKeyId(key: ConfigKey) {
    return key.key;
  }

  exists(key: ConfigKey) {
    return this.valuesById.has(this.getKeyId(key));
  }

  get(key: ConfigKey) {
    return this.valuesById.get(this.getKeyId(key));
  }

  set(key: ConfigKey, value: T) {
    this.keysById.set(this.getKeyId(key), key);
    this.valuesById.set(this.getKeyId(key), value);
  }

  tryGetValue(key: ConfigKey, receiver?: (value: T) => void) {
    if (!this.exists(key)) return false;
    receiver?.(this.get(key)!);
    return true;
  }
}
