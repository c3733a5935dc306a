import { Handle } from '../tasks/Handle';
import type { Entry } from './Entry';
import { LogConfig } from './LogConfig';
import { PrintLevel } from './PrintLevel';

class RecordedLog extends Handle {
  readonly entries: Entry[] = [];

  constructor(config: LogConfig) {
    const target = { write: (entry: Entry) => void this.entries.push(entry) };
    super(() => config.targets.delete(target));
    config.targets.add(target);
  }

  /** The logged errors, each as "Tag: message" followed by the failure. */
  get errors(): string[] {
    return this.linesOf(PrintLevel.ERROR);
  }

  get warnings(): string[] {
    return this.linesOf(PrintLevel.WARNING);
  }

  linesOf(levels: number): string[] {
    return this.entries.filter(({ level }) => level & levels).map(String);
  }
}

/** Records what the loggers write from now on: `using log = recordLog()`. */
export const recordLog = () => new RecordedLog(LogConfig.current);
