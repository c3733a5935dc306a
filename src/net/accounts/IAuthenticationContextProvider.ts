import { service } from '#core/di/service';

/** What the user service is told about the device. */
export interface DeviceContext {
  /** A guest's account hangs on it. */
  readonly deviceId: string;
  readonly platform?: string;
  readonly applicationVersion?: string;
}

export interface IAuthenticationContextProvider {
  getRegistrationRequestBody(): Promise<DeviceContext>;
  getTrackLoginRequestBody(): Promise<object>;
  /** Notes whose account the device's id opens. */
  rememberGuest(userId: string | undefined): void;
  /** The next guest on this device begins anew, where the id would open that player's account. */
  forgetGuest(userId: string): void;
}
export const IAuthenticationContextProvider = service<IAuthenticationContextProvider>('IAuthenticationContextProvider');
