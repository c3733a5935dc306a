import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { Signal } from '#core/signals/Signal';
import { gameRoomScreen } from './GameRoomScreen.scene';

export class GameRoomScreenUiControl extends ui(PopupV3Layout<void>, gameRoomScreen) {
  override readonly navigationSettings = new NavigationSettings(true);
  /** The back key leads out of a game first. */
  readonly backRequested = new Signal();

  override onNavigateBack() {
    this.backRequested.emit();
  }
}
