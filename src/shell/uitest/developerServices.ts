import { service } from '#core/di/service';

// The developer tools provide these two.

export interface IDebugDisplay {
  switchMode(): void;
}
export const IDebugDisplay = service<IDebugDisplay>('IDebugDisplay');

export interface IServicePopupLauncher {
  showAsync(): Promise<void>;
}
export const IServicePopupLauncher = service<IServicePopupLauncher>('IServicePopupLauncher');
