import { DeviceType } from '#core/host/IVarnicaDeviceInfo';
import { VarnicaDeviceInfo } from '#framework/services/device/VarnicaDeviceInfo';

export class DesktopDeviceInfo extends VarnicaDeviceInfo {
  override readonly hardwareDeviceType = DeviceType.Desktop;
  override readonly systemArchitecture = /WOW64|Win64/.test(this.host.getAppAgent()) ? 'x64' : 'x32';
}
