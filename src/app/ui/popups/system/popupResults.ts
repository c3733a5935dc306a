import { enumTools } from '#core/records/enumTools';

export enum LogoutPopupResult {
  Cancel,
  Logout,
}
export const LogoutPopupResultTools = enumTools('LogoutPopupResult', LogoutPopupResult);

export enum ConnectToSocialPopupResult {
  Close,
  ConnectToSocial,
}
export const ConnectToSocialPopupResultTools = enumTools('ConnectToSocialPopupResult', ConnectToSocialPopupResult);
