import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { AuthorizationContext } from './accountRecords';
import type { Authenticator } from './authenticators';

const storageKey = 'AuthorizationContext';

/** Keeps the sign-in between runs; its session token stays in memory. */
export class AuthorizationContextProvider {
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly log = new Logger('AuthorizationContextProvider');
  private context = this.load();

  /** An empty one while nobody is signed in. */
  get authorizationContext(): AuthorizationContext {
    return this.context;
  }

  setContext({ sessionToken, ...stored }: Partial<AuthorizationContext>) {
    this.context = Object.assign(new AuthorizationContext(), stored);
    this.store();
    this.context.sessionToken = sessionToken;
  }

  /** Without an authenticator, a sign-in with any counts. */
  isLoggedIn(authenticator?: Authenticator): boolean {
    const { refreshToken, authenticatorHash } = this.context;
    return !!refreshToken && (!authenticator || authenticator.getPersistentHash() === authenticatorHash);
  }

  removeContext() {
    this.context = new AuthorizationContext();
    this.storage.remove(storageKey);
  }

  /** The next request asks for a new session, in the name of the player whom another tab has signed in meanwhile. */
  resetSessionToken() {
    const stored = this.load();
    if (stored.refreshToken === this.context.refreshToken) this.context.sessionToken = undefined;
    else this.context = stored;
  }

  private load() {
    return this.storage.get(AuthorizationContext, storageKey, new AuthorizationContext());
  }

  /** A full storage keeps nobody from playing, but the next run must not go on with a former sign-in. */
  private store() {
    this.storage.remove(storageKey);
    try {
      this.storage.set(AuthorizationContext, storageKey, this.context);
    } catch (error) {
      this.log.warn('Could not store the sign-in', error);
    }
  }
}
export { AuthorizationContextProvider as IAuthorizationContextProvider };
