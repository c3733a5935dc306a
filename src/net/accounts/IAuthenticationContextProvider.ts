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
}
export const IAuthenticationContextProvider = service<IAuthenticationContextProvider>('IAuthenticationContextProvider');
