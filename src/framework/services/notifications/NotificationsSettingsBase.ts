import { ConfigConstants } from '#core/config/ConfigConstants';
import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { inject } from '#core/di/inject';
import { UserSettings } from '../settings/UserSettings';
import type { INotificationsSettings } from './INotificationsSettings';

export abstract class NotificationsSettingsBase implements INotificationsSettings {
  apiSdkKey: string | undefined;
  senderId: string | undefined;
  private readonly userSettings = inject(UserSettings);

  constructor(apiSdkKeyPath: string, senderIdPath: string) {
    const dynamicConfig = inject(IDynamicConfig);
    this.apiSdkKey = dynamicConfig.getValueSafe(String, apiSdkKeyPath);
    this.senderId = dynamicConfig.getValueSafe(String, senderIdPath);
  }

  get isEnabled(): boolean {
    return this.userSettings.notificationsEnabled;
  }

  set isEnabled(isEnabled: boolean) {
    this.userSettings.notificationsEnabled = isEnabled;
  }
}

export class AppboyNotificationsSettings extends NotificationsSettingsBase {
  constructor() {
    super(ConfigConstants.APPBOY_SDK_KEY, ConfigConstants.APPBOY_SENDER_ID);
  }
}
