import * as kit from '../../kit';

export class Slot236EventsFreeSpinsEnd extends kit.AwaitedMessage {
  constructor(
    readonly totalFreeSpins = 0,
    readonly winAmount = 0,
    readonly multiplier = 1,
  ) {
    super();
  }
}

export class Slot236FreeSpinsEndPopup extends kit.FreeSpinsPopup {
  /** The amount is multiplied already. */
  setMultiplier(winAmount: number, multiplier: number) {
    this.setWinAmount(winAmount);
    this.setNumber('multiplierTxt', multiplier);
    if (winAmount > 0) this.showWinState();
    else this.showLoseState();
  }
}

export class Slot236FreeSpinsEndPopupListener extends kit.SlotEventPopupListener<
  Slot236FreeSpinsEndPopup,
  Slot236EventsFreeSpinsEnd
> {
  constructor() {
    super(Slot236FreeSpinsEndPopup, Slot236EventsFreeSpinsEnd);
  }

  protected override initializePopup(popup: Slot236FreeSpinsEndPopup, message: Slot236EventsFreeSpinsEnd) {
    popup.setFreeSpinCount(message.totalFreeSpins);
    popup.setMultiplier(message.winAmount, message.multiplier);
  }
}

export class Slot236ListenersBuilder extends kit.CustomSlotListenersBuilder {
  override buildStartReSpinListener() {}
  override buildStartFreeSpinListener() {}

  override buildEndOfFreeSpinListener() {
    this.add(Slot236FreeSpinsEndPopupListener);
  }
}
