import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type PaymentPageDto, PaymentPageResponse } from '#framework/api/payments/paymentPages';
import { get, orNone, restApi } from '#framework/api/pipeline/restApi';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { PaymentType } from '#framework/enums/PaymentType';
import { ServerType } from '#framework/enums/ServerType';
import type { PageKey } from './PaymentPageModel';

export const nameOfPage = (key: PageKey) => ('page' in key ? PaymentPageType[key.page] : PaymentType[key.sells]);

export interface IPaymentPageApi {
  getPaymentPageAsync(
    key: PageKey,
    token?: CancellationToken,
  ): Promise<PaymentPageResponse | PaymentPageDto | undefined>;
}
export const IPaymentPageApi = service<IPaymentPageApi>('IPaymentPageApi');

export class PaymentPageApi extends restApi(ServerType.NewPaymentPageService, {
  getPaymentPageAsync: orNone(
    get('payment-page', PaymentPageResponse, (key: PageKey) => ({ paymentType: nameOfPage(key) })),
  ),
}) {}
