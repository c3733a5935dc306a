import { ui } from '#app/ui/controls/ui';
import * as kit from '../../kit';
import { slot141FreeSpinsScene } from './Slot141.scene';
import { Slot141Constants } from './Slot141Constants';

export class Slot141FreeSpinsPopup extends ui(kit.FreeSpinsPopupView, slot141FreeSpinsScene) {
  override getStateIdByMode(mode: number) {
    return mode === Slot141Constants.WALKING_WILD_FREE_SPINS ? 'walking_wild' : 'four_slors';
  }
}

export class Slot141ListenersBuilder extends kit.SlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(kit.FreeSpinsStartPopupListener, Slot141FreeSpinsPopup);
  }

  override buildEndOfFreeSpinListener() {
    this.add(kit.FreeSpinsEndPopupListener, Slot141FreeSpinsPopup);
  }
}
