import { service } from '#core/di/service';

/** What the user service is told about the device. */
export interface DeviceContext {
  /** A guest's account hangs on it. */
  readonly deviceId: string;
  readonly platform?: string;
  readonly applicationVersion?: string;
}

/** The account that the device's id opens, as far as it is known. */
export interface GuestAccount {
  readonly userId?: string;
  /** All that opens it. */
  readonly credentialTypes: readonly string[];
}

export interface IAuthenticationContextProvider {
  getRegistrationRequestBody(): Promise<DeviceContext>;
  getTrackLoginRequestBody(): Promise<object>;
  readonly guest: GuestAccount;
  rememberGuest(guest: GuestAccount): void;
  /** The next guest on this device begins anew. */
  forgetGuest(): void;
}
export const IAuthenticationContextProvider = service<IAuthenticationContextProvider>('IAuthenticationContextProvider');
