import { listens, on } from '#core/bus/handles';
import type { PaymentType } from '#framework/enums/PaymentType';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import type { PaymentPageModel } from './PaymentPageModel';

export class PaymentPageCache {
  private readonly pages = new Map<PaymentType, PaymentPageModel>();
  private readonly listening = listens(
    this,
    on(UserChangedEvent, () => this.pages.clear()),
  );

  savePaymentPage(key: PaymentType, page: PaymentPageModel | undefined) {
    if (page) this.pages.set(key, page);
  }

  getPaymentPage(key: PaymentType) {
    return this.pages.get(key);
  }
}
