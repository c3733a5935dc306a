import { FormatException } from '../errors';
import { fromUtf8 } from '../utf8';
import type { Type, ValueOf } from './fields';
import { mapper } from './mapper';

export class JsonConvert {
  static parse(json: string | Uint8Array): unknown {
    const text = typeof json === 'string' ? json : fromUtf8(json);
    try {
      return JSON.parse(text);
    } catch {
      // The parser's own message quotes the text, which may be personal.
      throw new FormatException(`A text of ${text.length} characters is no JSON`);
    }
  }

  static deserializeObject<E extends Type>(json: string | Uint8Array, type: E): ValueOf<E> {
    return mapper.read(type, this.parse(json));
  }

  static mapDataFromObject<E extends Type>(type: E, data: unknown): ValueOf<E> {
    return mapper.read(type, data);
  }

  static serializeObject(value: unknown): string {
    return JSON.stringify(mapper.write(value) ?? null);
  }
}
