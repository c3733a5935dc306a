import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Exception, messageOf } from '#core/errors';
import { type CancellationToken, OperationCanceledException } from '#core/tasks/CancellationToken';
import type { ApiSessionInfo } from '#framework/api/pipeline/ApiSessionInfo';
import { CredentialType } from '#framework/enums/CredentialType';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import type { StoredUserInfo } from '#framework/services/settings/UserSettings';
import type { Authenticator } from '#net/accounts/authenticators';
import { FacebookUserCancelledException } from '#net/accounts/social/facebookErrors';
import { WeavepassUserCanceledException } from '#net/accounts/weavepass';

/** What the sign-in at an account provider has brought. */
export interface AccountUserInfo {
  readonly authenticator: Authenticator;
  readonly user: StoredUserInfo;
}

export type SocialNetworkUserInfo = AccountUserInfo;
export type GoogleIdUserInfo = AccountUserInfo;
export type WeavepassUserInfo = AccountUserInfo;
export type AppleUserInfo = AccountUserInfo;

/** Signs in at one account provider, through the host where that is needed. Registered under its `CredentialType`. */
export interface IAccountSignIn {
  signInAsync(token?: CancellationToken): Promise<AccountUserInfo>;
}
export const IAccountSignIn = service<IAccountSignIn>('IAccountSignIn');

export class AuthenticationFlowException extends Exception {}
/** The host goes on with the sign-in, and shows the player what happens. */
export class HostSignInException extends AuthenticationFlowException {}

/** Who the player was before changing the account. */
export interface MergeInfo {
  readonly sessionInfo: ApiSessionInfo | undefined;
  readonly weavepassUserInfo: StoredUserInfo | undefined;
  readonly socialNetworkUserInfo: StoredUserInfo | undefined;
  readonly appleUserInfo: StoredUserInfo | undefined;
  readonly googleUserInfo: StoredUserInfo | undefined;
}

/** The player has closed the window or sees the host's, so these are no failures to tell of. */
const knownToPlayer = [FacebookUserCancelledException, WeavepassUserCanceledException, HostSignInException];

/** Carries a change of the account from the stage that asks for it to the login stage. */
export class AuthenticationUserContext {
  mergeInfo: MergeInfo | undefined;
  private readonly scope = inject(ILifetimeScope);
  private readonly features = inject(IFeaturesChecker);
  private readonly userInfos = new Map<CredentialType, AccountUserInfo>();

  getSocialNetworkUserInfo(): Promise<SocialNetworkUserInfo> {
    return this.signInAsync(CredentialType.SocialNetwork);
  }

  getGoogleUserInfo(): Promise<GoogleIdUserInfo> {
    return this.signInAsync(CredentialType.Google);
  }

  getWeavepassUserInfo(): Promise<WeavepassUserInfo> {
    return this.signInAsync(CredentialType.Weavepass);
  }

  getAppleUserInfo(): Promise<AppleUserInfo> {
    return this.signInAsync(CredentialType.Apple);
  }

  /** What the last sign-in at that provider has brought, or else a new one. */
  async getUserInfoAsync(type: CredentialType, token?: CancellationToken): Promise<AccountUserInfo> {
    return this.userInfos.get(type) ?? this.signInAsync(type, token);
  }

  /** Whether this build can sign in with that kind of account, and the player's switches allow it. */
  isSupported(type: CredentialType): boolean {
    if (type === CredentialType.Weavepass && this.features.isEnabled(FeatureType.WeavepassOff)) return false;
    return this.scope.isRegistered(IAccountSignIn, type);
  }

  clear() {
    this.userInfos.clear();
    this.mergeInfo = undefined;
  }

  private async signInAsync(type: CredentialType, token?: CancellationToken): Promise<AccountUserInfo> {
    const provider = this.scope.resolveOptional(IAccountSignIn, type);
    if (!provider) throw new AuthenticationFlowException(`This build has no ${CredentialType[type]} sign-in`);
    try {
      const userInfo = await provider.signInAsync(token);
      this.userInfos.set(type, userInfo);
      return userInfo;
    } catch (error) {
      const isKnown = knownToPlayer.some((kind) => error instanceof kind);
      throw isKnown ? new OperationCanceledException(token, messageOf(error)) : error;
    }
  }
}
