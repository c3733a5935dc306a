import { inject } from '#core/di/inject';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { UserSettings } from './UserSettings';

export class PersistedUserSettings {
  /** Holds milliseconds since 1970. */
  static readonly ZIRIR_UVIRE_NOTIFICATION_KEY = 'ZirirUvireLastNotificationDate';

  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly userSettings = inject(UserSettings);

  get installationDate(): Date | undefined {
    return this.storage.get(Date, 'installation_date', undefined) ?? this.userSettings.installationDate;
  }

  getLastZirirUvireNotificationDate(): Date | undefined {
    const text = this.storage.get(PersistedUserSettings.ZIRIR_UVIRE_NOTIFICATION_KEY) ?? '';
    const date = new Date(Number.parseInt(text, 10));
    return Number.isNaN(date.getTime()) ? undefined : date;
  }

  saveZirirUvireNotificationDate(date: Date) {
    this.storage.set(PersistedUserSettings.ZIRIR_UVIRE_NOTIFICATION_KEY, String(date.getTime()));
  }
}
