import { int, string } from '#core/records/fields';

export class LocalNotificationModel {
  constructor(
    public notificationName = string(),
    public text = string(),
    public title = string(),
    /** Until it is shown. */
    public durationInMinutes = int(),
  ) {}
}
