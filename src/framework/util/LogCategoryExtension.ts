import type { Logger } from '#core/logging/Logger';

const forward =
  (level: 'trace' | 'debug' | 'info' | 'warn' | 'error' | 'fatal') =>
  (logger: Logger, category: number, message: string, failure?: unknown) =>
    logger[level](message, failure, category);

/** Writes a line under a log category. */
export const LogCategoryExtension = {
  trace: forward('trace'),
  debug: forward('debug'),
  info: forward('info'),
  warn: forward('warn'),
  error: forward('error'),
  fatal: forward('fatal'),
};
