import { Debug } from '#core/logging/Debug';
import type { SourcePosition } from '#core/logging/PrinterList';

const withArguments = (message: string, values: readonly unknown[]) =>
  values.length ? `${message}, args: ${values.join(', ')}` : message;

/** The engine's log. It writes through the client's, which alone decides where the lines go. */
export class Log {
  static readonly isLogOutputConfigured = false;

  static info(message: string, ...values: unknown[]) {
    Debug.info(withArguments(message, values));
  }

  static debug(message: string, ...values: unknown[]) {
    Debug.debug(withArguments(message, values));
  }

  static warning(message: string, position?: SourcePosition) {
    Debug.warning(message, position);
  }

  static setDefaultOutput(_output: unknown) {}
}
