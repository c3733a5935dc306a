import { type PaymentPageType } from '../core/PaymentPageType';
import { get, restApi } from '../core/restApi';
import { PaymentPageResponse } from '../payments/paymentPages';

export class DepositBoxPaymentsApi extends restApi('DepositBoxPayments', {
  getPaymentPage: get(
    'payment-page',
    PaymentPageResponse,
    (pageType: PaymentPageType, marketType: number, clientType: number, version: string) => ({
      pageType,
      marketType,
      clientType,
      version,
    }),
  ),
}) {}
export { DepositBoxPaymentsApi as IDepositBoxPaymentsApi };
