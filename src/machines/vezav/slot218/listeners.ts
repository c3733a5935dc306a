import { ui } from '#app/ui/controls/ui';
import { runAndForget } from '#core/tasks/tasks';
import { consolationScene } from '../../framework/components/popups/Features.scene';
import * as kit from '../../kit';

/** The re-spins have won nothing but a consolation. */
export class Slot218EventsReSpinsLose extends kit.AwaitedMessage {
  constructor(readonly consolationPrize = 0) {
    super();
  }
}
export class Slot218EventsJackpotEvent extends kit.JackpotMessage {}
/** Free spins had to wait until the jackpot was over. */
export class Slot218EventsJackpotPostponedFreeSpins extends kit.AwaitedMessage {
  constructor(readonly freeSpinsCount = 0) {
    super();
  }
}

export class Slot218ReSpinsLosePopup extends ui(kit.ReSpinsEndPopupView, consolationScene) {
  override init(value: number) {
    super.init(value);
    this.showLoseState();
    this.setNumber('consolationTxt', value);
    this.consolation_Show();
  }
}
export class Slot218SuperFreeSpinsPopup extends kit.SuperFreeSpinsPopup {}

export class Slot218ReSpinsLosePopupListener extends kit.SlotEventPopupListener<
  Slot218ReSpinsLosePopup,
  Slot218EventsReSpinsLose
> {
  constructor() {
    super(Slot218ReSpinsLosePopup, Slot218EventsReSpinsLose);
  }

  protected override initializePopup(popup: Slot218ReSpinsLosePopup, { consolationPrize }: Slot218EventsReSpinsLose) {
    popup.init(consolationPrize);
  }
}
export class Slot218JackpotPopupListener extends kit.popupFor(Slot218EventsJackpotEvent, kit.JackpotWonPopup) {}
export class Slot218PostponedFreeSpinsPopupListener extends kit.SlotEventPopupListener<
  Slot218SuperFreeSpinsPopup,
  Slot218EventsJackpotPostponedFreeSpins
> {
  constructor() {
    super(Slot218SuperFreeSpinsPopup, Slot218EventsJackpotPostponedFreeSpins);
  }

  protected override initializePopup(
    popup: Slot218SuperFreeSpinsPopup,
    { freeSpinsCount }: Slot218EventsJackpotPostponedFreeSpins,
  ) {
    popup.setFreeSpinsCount(freeSpinsCount);
    runAndForget(popup.showPostponed(), this, 'Could not show the free spins');
  }
}

export class Slot218ListenersBuilder extends kit.CustomSlotListenersBuilder {
  override buildCustomListeners() {
    this.add(Slot218ReSpinsLosePopupListener);
    this.add(Slot218JackpotPopupListener);
    this.add(Slot218PostponedFreeSpinsPopupListener);
  }
}
