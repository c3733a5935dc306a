import { Debug } from './Debug';
import type { Entry } from './Entry';
import { LogCategoryRegistrar } from './LogCategoryRegistrar';

export interface ILogTarget {
  write(entry: Entry): void;
  flush?(): void;
}

/** Passes the loggers' lines to the printers of `Debug`, which include the console. */
export const printerTarget: ILogTarget = { write: (entry) => Debug.printers.log(entry.toString(), entry.level) };

/** Where loggers write. */
export class LogConfig {
  /** The configuration of the process-wide `LogManager`. It is silent until that is initialised. */
  static current = new LogConfig([], false);

  readonly categories = new LogCategoryRegistrar();
  readonly targets: Set<ILogTarget>;

  constructor(
    targets: readonly ILogTarget[] = [printerTarget],
    public isEnabled = true,
  ) {
    this.targets = new Set(targets);
  }
}
