import { toException } from '../errors';
import { PrintLevel } from './PrintLevel';
import { redact } from './redact';

/** One line of a logger, without secrets. */
export class Entry {
  level = PrintLevel.INFO;
  tag = '';
  message = '';
  /** The category's bit, or 0 for none. */
  category = 0;
  exception: Error | undefined;
  timeStamp = new Date(0);

  fill(level: PrintLevel, tag: string, message: string, category = 0, exception?: unknown): this {
    this.level = level;
    this.tag = tag;
    this.message = redact(message);
    this.category = category;
    this.exception = exception === undefined ? undefined : toException(exception);
    this.timeStamp = new Date();
    return this;
  }

  /** Tag and message, then the failure with its causes. */
  toString(): string {
    const line = `${this.tag}: ${this.message}`;
    return this.exception ? `${line}\n${redact(describe(this.exception))}` : line;
  }
}

function describe(error: Error, depth = 0): string {
  const head = `${error.name}: ${error.message}`;
  const own = error.stack?.includes(error.message) ? error.stack : `${head}\n${error.stack ?? ''}`;
  const causes: unknown[] = error instanceof AggregateError ? error.errors : [error.cause];
  const known = depth < 5 ? causes.filter((cause) => cause instanceof Error) : [];
  return [own, ...known.map((cause) => `caused by ${describe(cause, depth + 1)}`)].join('\n');
}
