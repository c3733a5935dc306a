import type { Logger } from '#core/logging/Logger';
import { PrintLevel } from '#core/logging/PrintLevel';
import { EmergencyLogManager } from './EmergencyLogManager';

type Writer = Pick<Logger, 'debug' | 'info' | 'warn' | 'error'>;

/** Where the realtime channel logs. */
export class LogContext {
  /** Debug lines are several for each message, so they are off unless `isVerbose`. */
  constructor(
    readonly loggerFactoryFunc: (name: string) => Writer,
    readonly isVerbose = false,
  ) {}

  /** The lines of a connection begin with its id. */
  getLogger(name: string, connectionId?: string): RealtimeLogger {
    return new RealtimeLogger(this, name, connectionId);
  }
}

export class RealtimeLogger {
  /** Absent when off: `log.debug?.(…)` then does not even build its text. */
  readonly debug: ((message: string, exception?: unknown) => void) | undefined;
  private readonly writer: Writer;
  private readonly prefix: string;

  constructor(
    context: LogContext,
    private readonly name: string,
    private readonly connectionId?: string,
  ) {
    this.writer = context.loggerFactoryFunc(name);
    this.prefix = connectionId === undefined ? '' : `ConnectionId ${connectionId}: `;
    if (context.isVerbose) this.debug = (message, exception) => this.writer.debug(this.prefix + message, exception);
  }

  info(message: string, exception?: unknown) {
    this.writer.info(this.keep(PrintLevel.INFO, message, exception), exception);
  }

  warn(message: string, exception?: unknown) {
    this.writer.warn(this.keep(PrintLevel.WARNING, message, exception), exception);
  }

  error(message: string, exception?: unknown) {
    this.writer.error(this.keep(PrintLevel.ERROR, message, exception), exception);
  }

  private keep(level: PrintLevel, message: string, exception: unknown): string {
    const line = this.prefix + message;
    EmergencyLogManager.addLog(level, this.name, this.connectionId, line, exception);
    return line;
  }
}
