import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { type IPaymentPageTrigger, PaymentPageTriggerHolder } from '../../common/PaymentPageTriggerHolder';

export enum BoostersPPTriggerType {
  OutOfMegaBombs,
}

/** Opens the page that sells boosters. */
export class BoostersPaymentPageTrigger implements IPaymentPageTrigger<BoostersPPTriggerType> {
  private readonly controllers = inject(IControllerFactory);

  async openAsync(_type: BoostersPPTriggerType, view: IViewContext, token?: CancellationToken): Promise<number> {
    const { CartavelStrikeBoosterPurchasePopupController } = await import('./strikePurchasePopups');
    const { status } = await this.controllers
      .createEx(CartavelStrikeBoosterPurchasePopupController)
      .withContext(view)
      .runAsync(token);
    return status === PurchasePopupResult.Purchased ? 1 : 0;
  }
}

/** Offers boosters to a player who has dropped his last mega bomb, once in a session. */
export class BoostersPaymentPageTriggerProvider extends PaymentPageTriggerHolder<BoostersPPTriggerType> {
  constructor() {
    super(BoostersPaymentPageTrigger);
  }
}
