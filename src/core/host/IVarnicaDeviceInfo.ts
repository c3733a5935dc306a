import { service } from '../di/service';
import type { ClientType } from './ClientType';
import type { PlatformType } from './PlatformType';

export enum DeviceType {
  Unknown,
  Phone,
  Tablet,
  Desktop,
}

export interface IVarnicaDeviceInfo {
  readonly platformType: PlatformType;
  readonly platformName: string;
  /** The store that the build came from: "googleplay", "amazon". */
  readonly marketType: string;
  readonly clientType: ClientType;
  readonly applicationVersion: string;
  readonly systemArchitecture: string;
  readonly hardwareDeviceType: DeviceType;
  /** The advertising id. */
  readonly gaid: string | undefined;
  // These are in bytes, and 0 when the host does not report them.
  readonly ramUsageByApp: number;
  readonly ramAvailable: number;
  readonly ramTotal: number;
  readonly availableDeviceFreeSpace: number;
}
export const IVarnicaDeviceInfo = service<IVarnicaDeviceInfo>('IVarnicaDeviceInfo');
