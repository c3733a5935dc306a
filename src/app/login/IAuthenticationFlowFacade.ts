import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AuthenticationResultResponse } from '#framework/api/account/AuthenticationResultResponse';
import type { CredentialType } from '#framework/enums/CredentialType';
import type { Authenticator } from '#net/accounts/authenticators';

/** The one place where a sign-in becomes a session, and where it ends. */
export interface IAuthenticationFlowFacade {
  /** The accounts through which the player can come back to this game after signing out; none for a mere guest. */
  readonly waysBack: readonly CredentialType[];
  /** Puts the session of the player whom the user service has just signed in into force. */
  getAuthenticationResult(state: CredentialType, token?: CancellationToken): Promise<AuthenticationResultResponse>;
  logoutAsync(token?: CancellationToken): Promise<void>;
  /** Signs in again after the session was lost. Gives the value back, or nothing when that failed. */
  forceRelogin<T>(value: T, credential: Authenticator): Promise<T | undefined>;
}
export const IAuthenticationFlowFacade = service<IAuthenticationFlowFacade>('IAuthenticationFlowFacade');
