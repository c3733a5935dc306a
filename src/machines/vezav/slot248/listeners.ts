import {
  FreeSpinsStartDefaultPopupListener,
  popupFor,
  reSpinsWinListener,
} from '../../framework/components/listeners/popupListeners';
import { CustomSlotListenersBuilder } from '../../framework/components/listeners/SlotListenersBuilder';
import { JackpotWonPopup } from '../../framework/components/popups/jackpotMessagePopups';
import { JackpotMessage, SeriesWonMessage } from '../../framework/components/popups/popupMessages';

export class Slot248EventsJackpotEvent extends JackpotMessage {}
export class Slot248EventsRespinsEndEvent extends SeriesWonMessage {}

export class Slot248JackpotPopupListener extends popupFor(Slot248EventsJackpotEvent, JackpotWonPopup) {}
export class Slot248RespinsEndPopupListener extends reSpinsWinListener(Slot248EventsRespinsEndEvent) {}
/** The machine begins its free spins without a popup. */
export class Slot248FreeSpinsStartPopupListener extends FreeSpinsStartDefaultPopupListener {
  protected override verifyPopupCanShow() {
    return false;
  }
}

export class Slot248ListenersBuilder extends CustomSlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(Slot248FreeSpinsStartPopupListener);
  }
  override buildCustomListeners() {
    super.buildCustomListeners();
    this.add(Slot248JackpotPopupListener);
    this.add(Slot248RespinsEndPopupListener);
  }
}
