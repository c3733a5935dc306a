import { ScreenUiControlBase } from '#app/ui/controls/ScreenUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { Signal } from '#core/signals/Signal';
import { slotScreen } from './SlotScreen.scene';

/** Holds the machine, its footer, and what features put beside them. */
export class SlotScreen extends ui(ScreenUiControlBase, slotScreen) {
  readonly backRequested = new Signal();
  override readonly navigationSettings = new NavigationSettings(true);

  override onNavigateBack() {
    this.backRequested.emit();
  }
}
export type { SlotScreen as ISlotScreen };
