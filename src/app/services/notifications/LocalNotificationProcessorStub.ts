import { Logger } from '#core/logging/Logger';
import type { ScheduledNotification } from '#framework/services/notifications/ScheduledNotification';
import type { ILocalNotificationProcessor } from './ILocalNotificationProcessor';

/** It serves hosts without notifications. */
export class LocalNotificationProcessorStub implements ILocalNotificationProcessor {
  private readonly log = new Logger('LocalNotificationProcessorStub');

  cancelNotifications() {
    this.log.info('cancelNotifications stub call');
  }

  scheduleNotification(_notification: ScheduledNotification) {
    this.log.info('scheduleNotification stub call');
  }
}
