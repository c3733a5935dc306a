import { enumTools } from '#core/records/enumTools';

export enum LogoutPopupResult {
  Cancel,
  Logout,
}
export const LogoutPopupResultTools = enumTools('LogoutPopupResult', LogoutPopupResult);
