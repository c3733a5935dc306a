import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { XpMultiplierCurrencyInfo } from '#framework/api/payments/currencyInfos';
import { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import { PaymentType } from '#framework/enums/PaymentType';
import type { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { paymentPagePopup } from '../common/payments/pages/PaymentPagePopupControllerBase';
import { levelRushPaymentPage } from './LevelRush.scene';

class LevelRushPaymentPageUiControl extends ui(PopupV3Layout<PurchasePopupResult>, levelRushPaymentPage, {
  closeClicked: 'closeBtn',
}) {}

/** Sells more experience during a challenge. */
export class LevelRushPaymentPageController extends paymentPagePopup({
  view: LevelRushPaymentPageUiControl,
  page: { sells: PaymentType.XpMultiplier },
  currency: XpMultiplierCurrencyInfo,
  source: TransactionSource.Unknown,
}) {
  private readonly prices = inject(ICurrencyRenderingStrategy);

  protected override async onInitializeAsync() {
    const { view, options, prices } = this;
    const { offers, multiplierTexts, durationTexts, priceTexts, buyBtns } = view.nodes;
    for (const [place, offer] of offers.entries()) {
      const option = options[place];
      offer.postStateMachineEvent(option ? 'Show' : 'Hide');
      if (!option) continue;
      multiplierTexts[place]!.text = `x${option.xpMultiplier} XP`;
      durationTexts[place]!.text = `${option.durationInMinutes} minutes`;
      priceTexts[place]!.text = prices.renderPrice(option.cost);
      buyBtns[place]!.clicked.add(() => this.buyAsync(option), this, 'Could not buy the experience');
    }
    view.closeClicked.add(view.dismiss, view);
  }
}
