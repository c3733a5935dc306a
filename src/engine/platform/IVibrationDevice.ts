import { service } from '#core/di/service';

export enum VibrationType {
  Default,
}

/** Does nothing on a device that cannot vibrate. */
export interface IVibrationDevice {
  vibrate(type: VibrationType): void;
}
export const IVibrationDevice = service<IVibrationDevice>('IVibrationDevice');
