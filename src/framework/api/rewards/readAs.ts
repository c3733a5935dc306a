import { FormatException } from '#core/errors';
import { isJsonObject } from '#core/records/FieldPathTools';
import type { Type, ValueOf } from '#core/records/fields';
import { mapper } from '#core/records/mapper';

/** Reads a reward's data, raw or typed already, as that type. Returns nothing where it is missing or does not fit. */
export function readAs<T extends Type>(type: T, data: unknown): ValueOf<T> | undefined {
  if (data === undefined || data === null) return undefined;
  if (isJsonObject(data) && Object.getPrototypeOf(data) !== Object.prototype) {
    return typeof type === 'function' && data instanceof type ? (data as ValueOf<T>) : undefined;
  }
  try {
    return mapper.read(type, data);
  } catch (error) {
    if (error instanceof FormatException) return undefined;
    throw error;
  }
}
