import { ServerType } from '../../../framework/api/core/ServerType';
import { paymentTransactionApi } from './paymentTransactionApi';

export class NewPaymentPageTransactionApi extends paymentTransactionApi(ServerType.NewPaymentPageService) {}
