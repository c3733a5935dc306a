import { redact } from '#core/logging/redact';
import type { Type, ValueOf } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import { InvalidResponseException } from './httpErrors';

/** The data of a server's text; nothing for an empty one. The failure never quotes the text, which may hold tokens. */
export function parseJson(text: string): unknown {
  if (!text.trim()) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    throw new InvalidResponseException(`Response is not JSON (${text.length} characters)`);
  }
}

/** The record in a server's data; nothing for no data. */
export function readRecord<T extends Type>(type: T, data: unknown): ValueOf<T> | undefined {
  if (data === undefined || data === null) return undefined;
  try {
    return mapper.read(type, data);
  } catch (error) {
    throw new InvalidResponseException(`Response does not fit its record: ${redact((error as Error).message)}`);
  }
}

export const readJson = <T extends Type>(type: T, text: string) => readRecord(type, parseJson(text));
