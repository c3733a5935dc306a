import { KeyNotFoundException } from '../errors';
import { fieldsOf, type RecordClass } from './fields';

export type JsonObject = Readonly<Record<string, unknown>>;
export const isJsonObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Reaches into parsed JSON. Only an object's own members count, whatever name the data brings. */
export class FieldPathTools {
  static hasField(data: unknown, name: string): boolean {
    return typeof data === 'object' && data !== null && Object.hasOwn(data, name);
  }

  static tryGetField(data: unknown, name: string): unknown {
    return this.hasField(data, name) ? ((data as JsonObject)[name] ?? undefined) : undefined;
  }

  static getField(data: unknown, name: string): unknown {
    if (!this.hasField(data, name)) throw new KeyNotFoundException(`There is no field "${name}"`);
    return this.tryGetField(data, name);
  }

  static getFieldByPath(data: unknown, path: readonly string[]): unknown {
    return path.reduce((value, name) => this.tryGetField(value, name), data);
  }

  static setField(data: object, name: string, value: unknown) {
    Object.defineProperty(data, name, { value, enumerable: true, writable: true, configurable: true });
  }

  static deleteField(data: object, name: string): boolean {
    return this.hasField(data, name) && Reflect.deleteProperty(data, name);
  }

  static getTypeFieldsCached(type: RecordClass): string[] {
    return fieldsOf(type).map(({ name }) => name);
  }
}
