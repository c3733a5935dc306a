import { Logger } from '#core/logging/Logger';

export enum LogLevel {
  Warning,
  Info,
  Debug,
  Error,
}

export interface ModuleLogHandler {
  log(level: LogLevel, message: string, ...values: unknown[]): void;
}

const writers = {
  [LogLevel.Warning]: 'warn',
  [LogLevel.Info]: 'info',
  [LogLevel.Debug]: 'debug',
  [LogLevel.Error]: 'error',
} as const;

/** Writes what the HTTP transport tells to the client's log. */
export class ClientLogHandler implements ModuleLogHandler {
  private readonly logger = new Logger('Http');

  log(level: LogLevel, ...words: unknown[]) {
    this.logger[writers[level]](words.join(' '));
  }
}

/** The log of the HTTP transport, which is silent until someone hands it a handler. */
export class ModuleLogger {
  static handler: ModuleLogHandler | undefined;

  static warning(message: string, ...values: unknown[]) {
    ModuleLogger.handler?.log(LogLevel.Warning, message, ...values);
  }

  static info(message: string, ...values: unknown[]) {
    ModuleLogger.handler?.log(LogLevel.Info, message, ...values);
  }

  static debug(message: string, ...values: unknown[]) {
    ModuleLogger.handler?.log(LogLevel.Debug, message, ...values);
  }

  static error(message: string, ...values: unknown[]) {
    ModuleLogger.handler?.log(LogLevel.Error, message, ...values);
  }
}
