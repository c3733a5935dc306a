import type { Logger } from '#core/logging/Logger';

export type LibraryLogLevel = 'trace' | 'debug' | 'info' | 'warning' | 'error' | 'critical';

const levels = {
  trace: 'trace',
  debug: 'debug',
  info: 'info',
  warning: 'warn',
  error: 'error',
  critical: 'fatal',
} as const;

/** Serves libraries that log through an interface of their own. */
export class LogForwarder {
  constructor(private readonly logger: Logger) {}

  log(level: LibraryLogLevel, message: string) {
    this.logger[levels[level]](message);
  }
}
