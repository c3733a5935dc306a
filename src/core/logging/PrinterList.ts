import { PrintLevel } from './PrintLevel';

export interface SourcePosition {
  readonly fileName: string;
  readonly lineNumber: number;
}
export interface IPrinter {
  print(message: string, level: PrintLevel, position?: SourcePosition): void;
}

const prefixes: Partial<Record<PrintLevel, string>> = {
  [PrintLevel.ASSERT]: '[A] ',
  [PrintLevel.ERROR]: '[E] ',
  [PrintLevel.WARNING]: '[W] ',
  [PrintLevel.INFO]: '[I] ',
  [PrintLevel.LOG]: '[L] ',
  [PrintLevel.DEBUG]: '[D] ',
  [PrintLevel.TRACE]: '[T] ',
};
export const formatLogLevel = (message: string, level: PrintLevel) => (prefixes[level] ?? '') + message;

/** Hands each line that passes the filter to all its printers. */
export class PrinterList {
  /** The bits of the levels that are printed. */
  filter: number = PrintLevel.ALL;
  private readonly printers: IPrinter[];
  private readonly onceMessages = new Map<string, number>();

  constructor(
    consolePrinter: IPrinter,
    private readonly traceFunction?: (message: string, position?: SourcePosition) => void,
  ) {
    this.printers = [consolePrinter];
  }

  add(printer: IPrinter) {
    this.printers.push(printer);
  }

  log(message: string, level: PrintLevel, position?: SourcePosition) {
    if (!(this.filter & level)) return;
    for (const printer of this.printers) {
      try {
        printer.print(message, level, position);
      } catch {
        // A failure of the log cannot be logged, and must not stop the caller.
      }
    }
  }

  logOnce(message: string, level: PrintLevel, position?: SourcePosition) {
    const count = this.onceMessages.get(message) ?? 0;
    if (count === 0) this.log(message, level, position);
    this.onceMessages.set(message, count + 1);
  }

  traceInternal(message: string, position?: SourcePosition) {
    this.traceFunction?.(message, position);
  }

  formatLogLevel(message: string, level: PrintLevel): string {
    return formatLogLevel(message, level);
  }
}
