import { formatDate } from '../dates';
import { ArgumentNullException } from '../errors';
import { LogConfig } from './LogConfig';
import { Logger } from './Logger';

export class LogManager {
  /** A manager whose loggers never write. */
  static readonly NULL_LOG_MANAGER = new LogManager(new LogConfig([], false));
  static DEFAULT = LogManager.NULL_LOG_MANAGER;

  static init(config = new LogConfig()) {
    LogConfig.current = config;
    this.DEFAULT = new LogManager(config);
    const now = formatDate(new Date(), '%YYYY-%MM-%dd %hh:%mm:%ss');
    this.DEFAULT.getLogger('Scrivel.LogManager').info(`>>> LogManager initialized successfully. UTC time: ${now}`);
  }

  constructor(readonly config: LogConfig) {}

  getLogger(tag: string, category?: number, config = this.config): Logger {
    if (!tag) throw new ArgumentNullException('tag');
    return new Logger(tag, category, config);
  }

  flush() {
    for (const target of this.config.targets) target.flush?.();
  }
}
