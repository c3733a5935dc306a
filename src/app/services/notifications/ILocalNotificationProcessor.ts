import { service } from '#core/di/service';
import type { ScheduledNotification } from '#framework/services/notifications/ScheduledNotification';

export interface ILocalNotificationProcessor {
  cancelNotifications(): void;
  scheduleNotification(notification: ScheduledNotification): void;
}
export const ILocalNotificationProcessor = service<ILocalNotificationProcessor>('ILocalNotificationProcessor');
