import type { PaymentPageType } from '../../enums/PaymentPageType';
import { PaymentPageResponse } from '../payments/paymentPages';
import { get, restApi } from '../pipeline/restApi';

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
