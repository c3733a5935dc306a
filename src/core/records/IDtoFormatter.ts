import { service } from '../di/service';
import type { Type, ValueOf } from './fields';

/** Reads and writes records as JSON. */
export interface IDtoFormatter {
  /** Nothing for empty input; what is unreadable fails with a `FormatException`. */
  deserialize<E extends Type>(type: E, json: string | Uint8Array): ValueOf<E> | undefined;
  deserializeFromObject<E extends Type>(type: E, data: unknown): ValueOf<E>;
  serialize(value: unknown): string;
}
export const IDtoFormatter = service<IDtoFormatter>('IDtoFormatter');
