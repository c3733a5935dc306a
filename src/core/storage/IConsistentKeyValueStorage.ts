import { service } from '../di/service';
import type { Type, ValueOf } from '../records/fields';

/** Values that survive a restart of the client. With a type first they are kept as JSON, without one as they stand. */
export interface IConsistentKeyValueStorage {
  get(key: string): string | undefined;
  /** The default when the key is not set or its text cannot be read as that type. */
  get<T extends Type>(type: T, key: string, defaultValue: ValueOf<T>): ValueOf<T>;
  get<T extends Type>(type: T, key: string, defaultValue?: ValueOf<T>): ValueOf<T> | undefined;
  set(key: string, text: string): void;
  set<T extends Type>(type: T, key: string, value: ValueOf<T>): void;
  remove(key: string): void;
  contains(key: string): boolean;
}
export const IConsistentKeyValueStorage = service<IConsistentKeyValueStorage>('IConsistentKeyValueStorage');
