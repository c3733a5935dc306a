import {
  FreeSpinsEndPopupListener,
  FreeSpinsStartPopupListener,
} from '../../framework/components/listeners/popupListeners';
import { CustomSlotListenersBuilder } from '../../framework/components/listeners/SlotListenersBuilder';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';

export const Slot214Constants = {
  /** A mode of free spins that goes on with those that run. */
  IRENE_SPINS_MODE_ID: 2,
};

export class Slot214FreeSpinsStartPopupListener extends FreeSpinsStartPopupListener {
  protected override isNewFreeSpins({ currentFreeSpins, freeSpinModeId }: SpinResponse) {
    return currentFreeSpins <= 0 || freeSpinModeId !== Slot214Constants.IRENE_SPINS_MODE_ID;
  }
}

export class Slot214ListenersBuilder extends CustomSlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(Slot214FreeSpinsStartPopupListener);
  }
  override buildEndOfFreeSpinListener() {
    this.add(FreeSpinsEndPopupListener);
  }
}
