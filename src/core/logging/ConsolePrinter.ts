import { formatDate } from '../dates';
import { ExternalApiBase } from '../host/ExternalApiBase';
import type { IPrinter, SourcePosition } from './PrinterList';
import { PrintLevel } from './PrintLevel';
import { redact } from './redact';

const channels: Partial<Record<PrintLevel, 'error' | 'warn' | 'info' | 'log'>> = {
  [PrintLevel.ASSERT]: 'error',
  [PrintLevel.ERROR]: 'error',
  [PrintLevel.WARNING]: 'warn',
  [PrintLevel.INFO]: 'info',
  [PrintLevel.LOG]: 'log',
  [PrintLevel.DEBUG]: 'log',
  [PrintLevel.TRACE]: 'log',
};

/**
 * Prints only when the page parameter "logs" or the host variable "is_developer" is set, so players' devices stay
 * silent.
 */
export class ConsolePrinter implements IPrinter {
  private skipsPrinting: boolean | undefined;
  constructor(private readonly isDebugBuild = import.meta.env.DEV) {}

  print(message: string, level: PrintLevel, position?: SourcePosition) {
    this.skipsPrinting ??= !this.isDebugBuild && !isAskedFor(ExternalApiBase.instance);
    const channel = channels[level];
    if (this.skipsPrinting || !channel) return;
    const now = formatDate(new Date(), '%YYYY-%MM-%dd %hh:%mm:%ss', 'local');
    const place = position ? `${position.fileName}:${position.lineNumber}: ` : '';
    console[channel](`[${now}] ${place}${redact(message)}`);
  }
}

const isAskedFor = (host: ExternalApiBase) =>
  host.isSetParameter('logs') || String(host.getVar('is_developer')) === 'true';
