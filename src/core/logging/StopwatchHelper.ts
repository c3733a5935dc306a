import { FormatUtil } from '../FormatUtil';
import { Handle } from '../tasks/Handle';
import { Logger } from './Logger';

type Writer = (text: string, values: readonly unknown[]) => void;

class StopwatchScope extends Handle {
  private readonly start = performance.now();
  private end: number | undefined;

  constructor(name: string, writer: Writer) {
    super(() => {
      this.end = performance.now();
      writer(FormatUtil.formatCached("{1} took '{0:N0} ms'", [this.timing, name]), []);
    });
  }

  /** Returns the whole milliseconds so far. */
  get timing(): number {
    return Math.trunc((this.end ?? performance.now()) - this.start);
  }
}

export class StopwatchHelper {
  private static readonly log = new Logger('StopwatchHelper');

  /** Starts a stopwatch that reports its time when it is disposed. Hold it with `using` to time a block. */
  static profile(name: string, writer: Writer = (text) => this.log.debug(text)): StopwatchScope {
    return new StopwatchScope(name, writer);
  }
}
