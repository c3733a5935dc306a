import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { Authenticator } from './authenticators';
import { IAuthorizationContextProvider } from './AuthorizationContextProvider';
import { IRegistrationFacade } from './RegistrationFacade';

/** Deletes the credential on the server: only for removing an account, never for a plain sign-out. */
export class CredentialLogoutStrategy {
  private readonly registrationFacade = inject(IRegistrationFacade);
  private readonly contexts = inject(IAuthorizationContextProvider);

  async logout(authenticator: Authenticator, token?: CancellationToken) {
    await this.registrationFacade.deleteAccount(authenticator, token);
    if (this.contexts.isLoggedIn(authenticator)) this.contexts.removeContext();
  }
}
export { CredentialLogoutStrategy as ILogoutStrategy };
