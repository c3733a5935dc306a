import { service } from '#core/di/service';
import type { Payment } from './Payment';

/** Watches the main flow. */
export interface IPaymentObserver {
  /** The store has charged the player. */
  onPaymentInProcess(payment: Payment): void;
  onPaymentResult(payment: Payment): void;
}
export const IPaymentObserver = service<IPaymentObserver>('IPaymentObserver');

export class PaymentObserverStub implements IPaymentObserver {
  onPaymentInProcess() {}
  onPaymentResult() {}
}
