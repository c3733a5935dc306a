import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { Signal } from '#core/signals/Signal';
import { craftingScreen } from './CraftingScreen.scene';

export class CraftingScreenUiControl extends ui(PopupV3Layout<void>, craftingScreen) {
  override readonly navigationSettings = new NavigationSettings(true);
  override readonly coversScreen = true;
  /** The player has left by the back key. */
  readonly onNavigatedBack = new Signal();

  override onNavigateBack() {
    this.onNavigatedBack.emit();
  }
}
