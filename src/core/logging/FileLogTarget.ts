import { toUtf8 } from '../utf8';
import type { Entry } from './Entry';
import type { ILogTarget } from './LogConfig';

/** Keeps the latest lines as rolling log files, in memory: a page has no disk. */
export class FileLogTarget implements ILogTarget {
  /** The files, the oldest first. */
  private readonly files = [''];

  constructor(
    private readonly maxFileLength = 256 * 1024,
    private readonly maxFileCount = 4,
  ) {}

  write(entry: Entry) {
    const { files } = this;
    if (files.at(-1)!.length >= this.maxFileLength && files.push('') > this.maxFileCount) files.shift();
    files[files.length - 1] += `${entry.timeStamp.toISOString()} ${entry.toString()}\n`;
  }

  /** Returns the newest files as UTF-8, the oldest of them first. */
  getLastLogs(count: number): Uint8Array[] {
    return this.files.slice(Math.max(this.files.length - count, 0)).map(toUtf8);
  }
}
