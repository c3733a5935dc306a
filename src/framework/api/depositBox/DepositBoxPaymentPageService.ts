import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PaymentPageType } from '../../enums/PaymentPageType';
import { IDepositBoxPaymentsApi } from './DepositBoxPaymentsApi';

const PAGE_VERSION = '3.0';

export class DepositBoxPaymentPageService {
  private readonly depositBoxPaymentsApi = inject(IDepositBoxPaymentsApi);

  getPaymentPage(pageType: PaymentPageType, marketType: number, clientType: number, token?: CancellationToken) {
    return this.depositBoxPaymentsApi.getPaymentPage(pageType, marketType, clientType, PAGE_VERSION, token);
  }
}
export { DepositBoxPaymentPageService as IDepositBoxPaymentPageService };
