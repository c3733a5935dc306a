import { ui } from '#app/ui/controls/ui';
import { jackpotWonScene } from '../../framework/components/popups/Features.scene';
import * as kit from '../../kit';
import { Slot240EventsRapidFireWin } from './Slot240EventsRapidFireWin';

export class Slot240RapidFireWinPopup extends ui(kit.UntypedPopupLayout, jackpotWonScene) {
  init({ totalWin, rapidCount }: Slot240EventsRapidFireWin) {
    this.setWin(totalWin);
    this.setNumber('countTxt', rapidCount);
    this.showCustomState('default');
  }
}

export class Slot240RapidFireWinPopupListener extends kit.popupFor(
  Slot240EventsRapidFireWin,
  Slot240RapidFireWinPopup,
) {}

export class Slot240ListenersBuilder extends kit.CustomSlotListenersBuilder {
  override buildCustomListeners() {
    this.add(Slot240RapidFireWinPopupListener);
  }
}
