import * as kit from '../../kit';
import { Slot214Constants } from './Slot214Constants';

export class Slot214FreeSpinsStartPopupListener extends kit.FreeSpinsStartPopupListener {
  protected override isNewFreeSpins({ currentFreeSpins, freeSpinModeId }: kit.SpinResponse) {
    return currentFreeSpins <= 0 || freeSpinModeId !== Slot214Constants.IRENE_SPINS_MODE_ID;
  }
}

export class Slot214ListenersBuilder extends kit.CustomSlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(Slot214FreeSpinsStartPopupListener);
  }

  override buildEndOfFreeSpinListener() {
    this.add(kit.FreeSpinsEndPopupListener);
  }
}
