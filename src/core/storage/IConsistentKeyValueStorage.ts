import { service } from '../di/service';
import type { Type, ValueOf } from '../records/fields';

/**
 * Stores values that survive a restart of the client. A method that is given a type stores JSON; without one it stores
 * the text itself.
 */
export interface IConsistentKeyValueStorage {
  get(key: string): string | undefined;
  /** Returns the default when the key is not set or its text cannot be read as that type. */
  get<T extends Type>(type: T, key: string, defaultValue: ValueOf<T>): ValueOf<T>;
  get<T extends Type>(type: T, key: string, defaultValue?: ValueOf<T>): ValueOf<T> | undefined;
  set(key: string, text: string): void;
  set<T extends Type>(type: T, key: string, value: ValueOf<T>): void;
  remove(key: string): void;
  contains(key: string): boolean;
}
export const IConsistentKeyValueStorage = service<IConsistentKeyValueStorage>('IConsistentKeyValueStorage');
