import * as kit from '../../kit';

export class Slot248EventsJackpotEvent extends kit.JackpotMessage {}
export class Slot248EventsRespinsEndEvent extends kit.SeriesWonMessage {}

/** The common popup has one more name before that of the grand jackpot. */
class Slot248JackpotPopup extends kit.JackpotWonPopup {
  override getShowState() {
    return this.jackpotId === 4 ? 'win_5' : super.getShowState();
  }
}
export class Slot248JackpotPopupListener extends kit.popupFor(Slot248EventsJackpotEvent, Slot248JackpotPopup) {}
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
