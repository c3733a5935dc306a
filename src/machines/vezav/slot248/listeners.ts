import * as kit from '../../kit';

export class Slot248EventsJackpotEvent extends kit.JackpotMessage {}
export class Slot248EventsRespinsEndEvent extends kit.SeriesWonMessage {}

export class Slot248JackpotPopupListener extends kit.popupFor(Slot248EventsJackpotEvent, kit.JackpotWonPopup) {}
export class Slot248RespinsEndPopupListener extends kit.reSpinsWinListener(Slot248EventsRespinsEndEvent) {}
/** The machine begins its free spins without a popup. */
export class Slot248FreeSpinsStartPopupListener extends kit.FreeSpinsStartDefaultPopupListener {
  protected override verifyPopupCanShow() {
    return false;
  }
}

export class Slot248ListenersBuilder extends kit.CustomSlotListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(Slot248FreeSpinsStartPopupListener);
  }

  override buildCustomListeners() {
    super.buildCustomListeners();
    this.add(Slot248JackpotPopupListener);
    this.add(Slot248RespinsEndPopupListener);
  }
}
