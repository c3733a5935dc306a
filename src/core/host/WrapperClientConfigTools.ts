import { ArgumentException } from '../errors';
import type { HostRecord } from './ExternalApiBase';

/** Reads the host's client configuration, whose values are often texts. */
export class WrapperClientConfigTools {
  static getBool(config: HostRecord | undefined, key: string, defaultValue = false): boolean {
    const value = config?.[key] ?? defaultValue;
    if (typeof value === 'boolean') return value;
    if (typeof value === 'number') return value !== 0;
    if (typeof value === 'string') return !['', '0', 'false'].includes(value.toLowerCase());
    throw new ArgumentException(`Unexpected value in client config on wrapper: ${key} = ${JSON.stringify(value)}`);
  }

  static getInt(config: HostRecord | undefined, key: string, defaultValue: number): number {
    const value = Number.parseInt(config?.[key] as string, 10);
    return Number.isNaN(value) ? defaultValue : value;
  }
}
