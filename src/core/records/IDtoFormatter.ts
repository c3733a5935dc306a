import { service } from '../di/service';
import type { Type, ValueOf } from './fields';

/** Reads and writes records as JSON. */
export interface IDtoFormatter {
  /** Returns `undefined` for empty input, and throws a `FormatException` for unreadable input. */
  deserialize<E extends Type>(type: E, json: string | Uint8Array): ValueOf<E> | undefined;
  deserializeFromObject<E extends Type>(type: E, data: unknown): ValueOf<E>;
  serialize(value: unknown): string;
}
export const IDtoFormatter = service<IDtoFormatter>('IDtoFormatter');
