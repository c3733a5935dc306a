import { ui } from '#app/ui/controls/ui';
import { FreeSpinsPopupView } from '../../framework/components/freeSpins/freeSpinsViews';
import {
  FreeSpinsEndPopupListener,
  FreeSpinsStartPopupListener,
} from '../../framework/components/listeners/popupListeners';
import { SlotListenersBuilder } from '../../framework/components/listeners/SlotListenersBuilder';
import { slot141FreeSpinsScene } from './Slot141.scene';

export const Slot141Constants = {
  /** The mode of free spins in which a wild walks over the reels. */
  WALKING_WILD_FREE_SPINS: 1,
};

export class Slot141FreeSpinsPopup extends ui(FreeSpinsPopupView, slot141FreeSpinsScene) {
  override getStateIdByMode(mode: number) {
    return mode === Slot141Constants.WALKING_WILD_FREE_SPINS ? 'walking_wild' : 'four_slors';
  }
}

export class Slot141ListenersBuilder extends SlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(FreeSpinsStartPopupListener, Slot141FreeSpinsPopup);
  }
  override buildEndOfFreeSpinListener() {
    this.add(FreeSpinsEndPopupListener, Slot141FreeSpinsPopup);
  }
}
