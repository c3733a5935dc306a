import { formatDate } from '#core/dates';
import type { LocalNotificationMessage } from './LocalNotificationMessage';

export class ScheduledNotification {
  readonly isRepeated: boolean;

  constructor(
    readonly localMessage: LocalNotificationMessage,
    readonly startTime: Date,
    /** Milliseconds; 0 means once. */
    readonly repeatedInterval = 0,
  ) {
    this.isRepeated = repeatedInterval > 0;
  }

  toString(): string {
    return `Local notification: ${this.localMessage.toString()}, starting time: ${formatDate(this.startTime, '%MMM %dd %YYYY %hh:%mm:%ss', 'local')}`;
  }
}
