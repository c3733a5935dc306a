import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { ICurrencyRenderingStrategy } from '#framework/api/payments/CurrencyRenderingStrategy';
import { PaymentType } from '#framework/enums/PaymentType';
import { PaymentFlow } from '../../common/payments/pages/PaymentFlow';
import {
  GamePassCurrencyInfo,
  type IPaymentDialogFactory,
  type IPrimePassShop,
  isPrimePassOffer,
} from '../../common/quests/passPayment';

export const primePassPageKey = { sells: PaymentType.QuestGamePass };

export class PrimePassShop implements IPrimePassShop {
  private readonly flow = new PaymentFlow(GamePassCurrencyInfo);
  private readonly prices = inject(ICurrencyRenderingStrategy);
  private readonly controllers = inject(IControllerFactory);
  private readonly buying = new LockWithCancellation();

  async getRegularCurrencyInfoAsync(token: CancellationToken) {
    await this.flow.getPaymentPageAsync(primePassPageKey, token);
    return this.flow.currencyInfos.find(isPrimePassOffer);
  }

  async getPriceAsync(token: CancellationToken) {
    const offer = await this.getRegularCurrencyInfoAsync(token);
    return offer?.cost ? this.prices.renderPrice(offer.cost) : undefined;
  }

  async upgradeInternalAsync(
    context: IViewContext,
    token: CancellationToken,
    dialog: keyof IPaymentDialogFactory = 'getRegularPaymentDialog',
    dialogs?: IPaymentDialogFactory,
  ) {
    using _ = this.buying.firstOnly();
    const { Challenges2PassPaymentController } = await import('./primePassPurchase');
    const payment = this.controllers.createEx(Challenges2PassPaymentController, dialog, dialogs);
    return await payment.withContext(context).runAsync(token);
  }
}
