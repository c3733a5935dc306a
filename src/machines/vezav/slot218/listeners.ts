import { ui } from '#app/ui/controls/ui';
import { runAndForget } from '#core/tasks/tasks';
import { SuperFreeSpinsPopup } from '../../framework/components/freeSpins/freeSpinsViews';
import { popupFor } from '../../framework/components/listeners/popupListeners';
import { SlotEventPopupListener } from '../../framework/components/listeners/SlotEventPopupListener';
import { CustomSlotListenersBuilder } from '../../framework/components/listeners/SlotListenersBuilder';
import { consolationScene } from '../../framework/components/popups/Features.scene';
import { JackpotWonPopup } from '../../framework/components/popups/jackpotMessagePopups';
import { AwaitedMessage, JackpotMessage } from '../../framework/components/popups/popupMessages';
import { ReSpinsEndPopupView } from '../../framework/components/reSpins/reSpinsViews';

/** The re-spins have won nothing but a consolation. */
export class Slot218EventsReSpinsLose extends AwaitedMessage {
  constructor(readonly consolationPrize = 0) {
    super();
  }
}
export class Slot218EventsJackpotEvent extends JackpotMessage {}
/** Free spins had to wait until the jackpot was over. */
export class Slot218EventsJackpotPostponedFreeSpins extends AwaitedMessage {
  constructor(readonly freeSpinsCount = 0) {
    super();
  }
}

export class Slot218ReSpinsLosePopup extends ui(ReSpinsEndPopupView, consolationScene) {
  override init(value: number) {
    super.init(value);
    this.showLoseState();
    this.setNumber('consolationTxt', value);
    this.consolation_Show();
  }
}
export class Slot218SuperFreeSpinsPopup extends SuperFreeSpinsPopup {}

export class Slot218ReSpinsLosePopupListener extends SlotEventPopupListener<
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
export class Slot218JackpotPopupListener extends popupFor(Slot218EventsJackpotEvent, JackpotWonPopup) {}
export class Slot218PostponedFreeSpinsPopupListener extends SlotEventPopupListener<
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

export class Slot218ListenersBuilder extends CustomSlotListenersBuilder {
  override buildCustomListeners() {
    this.add(Slot218ReSpinsLosePopupListener);
    this.add(Slot218JackpotPopupListener);
    this.add(Slot218PostponedFreeSpinsPopupListener);
  }
}
