import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { TolvPurchaseService } from './TolvPurchaseService';

export interface IPaymentFlowSettings {
  openSettingsAsync(): Promise<void>;
}
export const IPaymentFlowSettings = service<IPaymentFlowSettings>('IPaymentFlowSettings');

export class TolvPaymentSettingsOpener implements IPaymentFlowSettings {
  private readonly store = inject(TolvPurchaseService);

  async openSettingsAsync() {
    await this.store.initialize();
    await this.store.openPaymentSettingsAsync();
  }
}

/** Opens the store's payment settings. It is registered only where the store has such a page. */
export class PaymentSettingsOpener {
  private readonly settings = inject(IPaymentFlowSettings);

  openSettingsAsync() {
    return this.settings.openSettingsAsync();
  }
}
