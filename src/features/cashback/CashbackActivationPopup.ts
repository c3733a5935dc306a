import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { formatComposite } from '#engine/text/numericPattern';
import type { CashbackType } from '#framework/enums/CashbackType';
import { ICashbackDataProvider } from '../common/cashback/cashbackServices';
import { cashbackActivationPopup } from './Cashback.scene';
import { variantOf } from './variantOf';

export class CashbackActivationPopup extends ui(PopupV3Layout, cashbackActivationPopup) {
  readonly closesInAutoSpins = true;

  initialize(type: CashbackType, timeLeft: number, countsEverywhere: boolean) {
    this.nodes.variants.postStateMachineEvent(variantOf(type));
    const words = countsEverywhere ? this.nodes.timeText.text : 'Spin the machines of this offer. {0} left!';
    this.nodes.timeText.text = formatComposite(words, shortTime(timeLeft));
  }
}

/** Tells that a variant of cashback was switched on. */
export class CashbackActivationPopupController extends popup({ view: CashbackActivationPopup }) {
  private readonly cashbackDataProvider = inject(ICashbackDataProvider);

  constructor(private readonly type: CashbackType) {
    super();
  }

  protected override async onInitializeAsync() {
    const { type, view } = this;
    const { expirationDate, machineIds = [] } = this.cashbackDataProvider.getStatus(type) ?? {};
    view.initialize(type, (expirationDate?.getTime() ?? 0) - Date.now(), !machineIds.length);
    for (const button of [view.nodes.okBtn, view.nodes.closeBtn]) button.clicked.add(view.dismiss, view);
  }
}
