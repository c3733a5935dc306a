import { service } from '#core/di/service';

export interface INotificationsSettings {
  apiSdkKey: string | undefined;
  senderId: string | undefined;
  /** The player's switch. */
  isEnabled: boolean;
}
export const INotificationsSettings = service<INotificationsSettings>('INotificationsSettings');
