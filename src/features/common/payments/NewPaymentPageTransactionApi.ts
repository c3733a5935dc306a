import { ServerType } from '#framework/enums/ServerType';
import { paymentTransactionApi } from './paymentTransactionApi';

export class NewPaymentPageTransactionApi extends paymentTransactionApi(ServerType.NewPaymentPageService) {}
