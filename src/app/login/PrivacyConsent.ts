import { inject } from '#core/di/inject';
import { IConsentManagementApi } from '#framework/api/account/ConsentManagementApi';

/** Whether the law of the player's country asks for a consent to the use of personal data. Read at each sign-in. */
export class PrivacyConsent {
  isRequired = false;
  private readonly api = inject(IConsentManagementApi);

  async loadAsync() {
    this.isRequired = await this.api.getConsentRequired();
  }
}
