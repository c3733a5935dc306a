import type { Type, ValueOf } from '../records/fields';
import { mapper } from '../records/mapper';
import { FilePerKeyValueStorage } from './FilePerKeyValueStorage';
import type { IConsistentKeyValueStorage } from './IConsistentKeyValueStorage';
import type { IDeviceStorage } from './IDeviceStorage';

export class FileConsistentKeyValueStorage implements IConsistentKeyValueStorage {
  /** The path that the client and the phone shell share. */
  static readonly defaultPath = 'ConsistentStorage';
  private readonly files: FilePerKeyValueStorage;

  constructor(path = FileConsistentKeyValueStorage.defaultPath, device?: IDeviceStorage) {
    this.files = new FilePerKeyValueStorage(path, device);
  }

  get(key: string): string | undefined;
  get<T extends Type>(type: T, key: string, defaultValue: ValueOf<T>): ValueOf<T>;
  get<T extends Type>(type: T, key: string, defaultValue?: ValueOf<T>): ValueOf<T> | undefined;

  get(typeOrKey: Type | string, key = '', defaultValue?: unknown): unknown {
    if (typeof typeOrKey === 'string') return this.files.get(typeOrKey);
    const text = this.files.get(key);
    try {
      return text ? mapper.read(typeOrKey, JSON.parse(text)) : defaultValue;
    } catch {
      return defaultValue;
    }
  }

  set(key: string, text: string): void;
  set<T extends Type>(type: T, key: string, value: ValueOf<T>): void;

  set(typeOrKey: Type | string, keyOrText: string, value?: unknown) {
    if (typeof typeOrKey === 'string') this.files.put(typeOrKey, keyOrText);
    else this.files.put(keyOrText, JSON.stringify(mapper.write(value) ?? null));
  }

  remove(key: string) {
    this.files.remove(key);
  }

  contains(key: string) {
    return this.files.isSet(key);
  }
}
