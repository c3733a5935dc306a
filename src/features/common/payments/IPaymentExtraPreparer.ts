import { service } from '#core/di/service';

/** Adds to a payment what the platform's payment provider needs. */
export interface IPaymentExtraPreparer {
  prepareAsync(extra: { authToken?: string }): Promise<void>;
  dispose(): void;
}
export const IPaymentExtraPreparer = service<IPaymentExtraPreparer>('IPaymentExtraPreparer');
