import type { Failed, PhonePlugins, Succeeded } from '../envelope/plugins';
import { shell } from '../envelope/shell';

/** Fails until the shell has raised "deviceready". */
export function plugins(): PhonePlugins {
  if (!shell.__plugins) throw new Error("The phone's plugins are not ready");
  return shell.__plugins;
}

/** A call with a pair of callbacks as a task, which fails with the plugin's own error. */
export const askPlugin = <T = void>(call: (succeeded: Succeeded<T>, failed: Failed) => void) => new Promise<T>(call);
