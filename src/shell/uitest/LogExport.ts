import { FileLogTarget } from '#core/logging/FileLogTarget';
import { LogManager } from '#core/logging/LogManager';
import { fromUtf8 } from '#core/utf8';

export class LogExport {
  /** The last logs of every file log target. */
  static getLogsByte(count = 1): Uint8Array[] {
    const { targets } = LogManager.DEFAULT.config;
    return [...targets].flatMap((target) => (target instanceof FileLogTarget ? target.getLastLogs(count) : []));
  }

  static getLogsString(count = 1): string[] {
    return this.getLogsByte(count).map(fromUtf8);
  }
}
