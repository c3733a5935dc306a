import { Debug } from './Debug';
import type { Entry } from './Entry';
import { LogCategoryRegistrar } from './LogCategoryRegistrar';

export interface ILogTarget {
  write(entry: Entry): void;
  flush?(): void;
}

/** Sends the loggers' lines the way of all others, which ends at the console. */
export const printerTarget: ILogTarget = { write: (entry) => Debug.printers.log(entry.toString(), entry.level) };

/** Where loggers write. */
export class LogConfig {
  /** That of the process-wide `LogManager`; silent until its `init`. */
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
