import { answers } from '#standin/answers';
import { DynamicPaymentPageApi } from './DynamicPaymentPageApi';

export default answers(DynamicPaymentPageApi, { refreshPageAsync: () => undefined });
