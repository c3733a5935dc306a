import { service } from '#core/di/service';
import type { Game } from '#engine/scene/Game';
import type { IDeviceScreen } from '#framework/services/device/DeviceScreen';
import type { ScreenManager } from '../ui/screen/ScreenManager';

/** The game object as the features see it. */
export interface IGame extends Game {
  readonly screenManager: ScreenManager;
  readonly deviceScreen: IDeviceScreen;
}
export const IGame = service<IGame>('IGame');
