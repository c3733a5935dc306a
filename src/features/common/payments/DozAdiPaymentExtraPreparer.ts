import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { ISessionTokenApi } from '#framework/api/payments/SessionTokenApi';
import type { IPaymentExtraPreparer } from './IPaymentExtraPreparer';

/** Adds the session's authorisation token to a web payment. Without one the payment goes on all the same. */
export class DozAdiPaymentExtraPreparer implements IPaymentExtraPreparer {
  private readonly api = inject(ISessionTokenApi);
  private readonly log = new Logger('DozAdiPaymentExtraPreparer');

  async prepareAsync(extra: { authToken?: string }) {
    try {
      const answer = await this.api.getSessionToken();
      if (answer) extra.authToken = answer.authToken;
      else this.log.warn('Failed to get session auth token');
    } catch (error) {
      this.log.warn('Failed to get session auth token', error);
    }
  }

  dispose() {}
}
