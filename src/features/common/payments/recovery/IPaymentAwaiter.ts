import { service } from '#core/di/service';
import type { Handle } from '#core/tasks/Handle';

/** The screen behind which the player waits for the store and the server. */
export interface IPaymentAwaiter {
  readonly isShown: boolean;
  show(): Handle;
}
export const IPaymentAwaiter = service<IPaymentAwaiter>('IPaymentAwaiter');
