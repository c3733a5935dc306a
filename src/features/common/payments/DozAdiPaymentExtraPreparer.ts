import { Logger } from '../../../core/logging/Logger';
import type { IPaymentExtraPreparer } from './IPaymentExtraPreparer';

interface SessionTokens {
  getSessionToken(): Promise<{ readonly authToken?: string } | undefined>;
}

/** Adds the session's authorisation token to a web payment. Without one the payment goes on all the same. */
export class DozAdiPaymentExtraPreparer implements IPaymentExtraPreparer {
  private readonly log = new Logger('DozAdiPaymentExtraPreparer');

  constructor(private readonly api: SessionTokens) {}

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
