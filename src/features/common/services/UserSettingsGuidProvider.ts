import { inject } from '#core/di/inject';
import { UserSettings } from '#framework/services/settings/UserSettings';

/** Returns the stored id as it is, where `DeviceGuidProvider` asks the host first and makes one if need be. */
export class UserSettingsGuidProvider {
  private readonly userSettings = inject(UserSettings);

  getDeviceGuid(): string | undefined {
    return this.userSettings.guid;
  }
}
