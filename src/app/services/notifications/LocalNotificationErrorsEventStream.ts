import {
  ApplicationErrorsEventStreamBase,
  ApplicationErrorsEventType,
} from '#framework/services/eventstream/reporters/ApplicationErrorsEventStreamBase';

export class LocalNotificationErrorsEventStream extends ApplicationErrorsEventStreamBase {
  scheduleLocalNotificationError(message: string, exception?: unknown) {
    this.applicationErrorsTracking(ApplicationErrorsEventType.LocalNotificationScheduleFailed, message, exception);
  }
}
