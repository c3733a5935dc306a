import { ui } from '#app/ui/controls/ui';
import { popupFor } from '../../framework/components/listeners/popupListeners';
import { CustomSlotListenersBuilder } from '../../framework/components/listeners/SlotListenersBuilder';
import { UntypedPopupLayout } from '../../framework/components/popups/FeaturePopupLayout';
import { jackpotWonScene } from '../../framework/components/popups/Features.scene';
import { Slot240EventsRapidFireWin } from './Slot240EventsRapidFireWin';

export class Slot240RapidFireWinPopup extends ui(UntypedPopupLayout, jackpotWonScene) {
  init({ totalWin, rapidCount }: Slot240EventsRapidFireWin) {
    this.setWin(totalWin);
    this.setNumber('countTxt', rapidCount);
    this.showCustomState('default');
  }
}

export class Slot240RapidFireWinPopupListener extends popupFor(Slot240EventsRapidFireWin, Slot240RapidFireWinPopup) {}

export class Slot240ListenersBuilder extends CustomSlotListenersBuilder {
  override buildCustomListeners() {
    this.add(Slot240RapidFireWinPopupListener);
  }
}
