import { ConsolePrinter } from './ConsolePrinter';
import { type IPrinter, PrinterList, type SourcePosition } from './PrinterList';
import { PrintLevel } from './PrintLevel';

/** The log of low-level code, which has no logger of its own. */
export class Debug {
  static readonly printers = new PrinterList(new ConsolePrinter());

  static error(message: string, position?: SourcePosition) {
    this.printers.log(message, PrintLevel.ERROR, position);
  }

  static warning(message: string, position?: SourcePosition) {
    this.printers.log(message, PrintLevel.WARNING, position);
  }

  static info(message: string, position?: SourcePosition) {
    this.printers.log(message, PrintLevel.INFO, position);
  }

  static log(message: string, position?: SourcePosition) {
    this.printers.log(message, PrintLevel.LOG, position);
  }

  // These three stand in hot paths and print nothing.
  static debug(_message: string, _position?: SourcePosition) {}
  static trace(_message: string, _position?: SourcePosition) {}
  static assert(_condition: boolean, _message?: string, _position?: SourcePosition) {}

  /** Prints the message only the first time that this exact text is logged. */
  static once(message: string, level = PrintLevel.INFO, position?: SourcePosition) {
    this.printers.logOnce(message, level, position);
  }

  static logTime(message: string, position?: SourcePosition) {
    this.log(`[${Date.now() / 1000}]: ${message}`, position);
  }

  /** Runs the action and returns the whole milliseconds that it took. */
  static measure(_name: string, action: () => void): number {
    const start = performance.now();
    action();
    return Math.trunc(performance.now() - start);
  }

  static addPrinter(printer: IPrinter | undefined) {
    if (printer) this.printers.add(printer);
  }

  static setFilter(mask: number = PrintLevel.ALL) {
    this.printers.filter = mask;
  }
}
