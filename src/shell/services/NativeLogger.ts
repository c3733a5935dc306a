import { service } from '#core/di/service';
import { host } from '../envelope/host';

export type Logger = Record<'log' | 'info' | 'error' | 'warn', (...items: unknown[]) => void>;
export const Logger = service<Logger>('Logger');

export class NativeLogger implements Logger {
  log(...items: unknown[]) {
    host.__native.log('JS::Log', ...items);
  }

  info(...items: unknown[]) {
    host.__native.log('JS::Info', ...items);
  }

  error(...items: unknown[]) {
    host.__native.log('JS::Error', ...items);
  }

  warn(...items: unknown[]) {
    host.__native.log('JS::Warn', ...items);
  }
}
