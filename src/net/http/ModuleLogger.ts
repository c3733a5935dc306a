export enum LogLevel {
  Warning,
  Info,
  Debug,
  Error,
}

export interface ModuleLogHandler {
  log(level: LogLevel, message: string, ...values: unknown[]): void;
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
