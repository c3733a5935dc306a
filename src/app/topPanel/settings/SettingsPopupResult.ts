import { enumTools } from '#core/records/enumTools';

export enum SettingsPopupResultType {
  Close,
  ConnectToFacebook,
  ConnectToWeavepass,
  ConnectToApple,
  ConnectToGoogle,
}
export const SettingsPopupResultTypeTools = enumTools('SettingsPopupResultType', SettingsPopupResultType);

/** How the settings were closed, and how their switches stood. */
export class SettingsPopupResult {
  constructor(
    readonly resultType = SettingsPopupResultType.Close,
    readonly isNotificationsOn = false,
    readonly isScreenLockOn = false,
    readonly isAdsAccepted = false,
  ) {}
}
