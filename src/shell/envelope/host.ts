import type { Intent } from './intents';
import type { NativeEnvelope } from './NativeEnvelope';

export interface ClientSettings {
  readonly [name: string]: unknown;
  /** The first intent; null once the client has consumed it and wants no further one here. */
  intentParams?: Intent | null;
  readonly is_low_performance?: boolean | string;
  readonly resources_height?: number | string;
}

/** What the scripts of a phone share through the global scope. */
interface SharedGlobals {
  readonly __native: NativeEnvelope;
  client_settings?: ClientSettings;
  __drawPreloader?: () => void;
  getDeviceName(): string | undefined;
}

export const host = globalThis as unknown as SharedGlobals;

/** Puts values into the global scope, also over those that the script engine has as read-only. */
export function publish(values: object) {
  for (const [name, value] of Object.entries(values)) {
    Object.defineProperty(globalThis, name, { value, writable: true, configurable: true, enumerable: true });
  }
}
