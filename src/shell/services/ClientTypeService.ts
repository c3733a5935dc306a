import { inject } from '#core/di/inject';
import { ClientType, ClientTypeTools } from '#core/host/ClientType';
import { CredentialType, CredentialTypeTools } from '#framework/enums/CredentialType';
import { IAuthorizationContextProvider } from '#net/accounts/AuthorizationContextProvider';

export enum LoginType {
  SignedOut = -1,
  Standalone = 0,
  Facebook = 3,
  Weavepass = 9,
  Apple = 19,
  GoogleSignIn = 20,
}

export enum FacebookUserConnectionStatus {
  Connected = 'connected',
  NotAuthorized = 'not_authorized',
  Unknown = 'unknown',
}

const loginTypes: Record<CredentialType, LoginType> = {
  [CredentialType.Standalone]: LoginType.Standalone,
  [CredentialType.SocialNetwork]: LoginType.Facebook,
  [CredentialType.Weavepass]: LoginType.Weavepass,
  [CredentialType.Apple]: LoginType.Apple,
  [CredentialType.Google]: LoginType.GoogleSignIn,
};

/** The kind of the sign-in that the client has stored. */
export class LoginTypeInfo {
  // A provider reads the storage once, and the client changes it.
  private readonly readStored = inject.factory(IAuthorizationContextProvider);

  getLoginType(): LoginType {
    const stored = this.readStored();
    if (!stored.isLoggedIn()) return LoginType.SignedOut;
    const type = CredentialTypeTools.tryParse(stored.authorizationContext.clientType ?? '');
    return loginTypes[type ?? CredentialType.Standalone];
  }
}

export const convertClientTypeToName = (type: ClientType): string => ClientTypeTools.toString(type);

export abstract class ClientTypeService {
  private readonly loginTypeInfo = inject(LoginTypeInfo);

  getClientType(): ClientType {
    const loginType = this.loginTypeInfo.getLoginType();
    if (loginType === LoginType.Facebook) return this.getFBClientType();
    return loginType === LoginType.Weavepass ? this.getWeavepassClientType() : this.getSAClientType();
  }

  getClientTypeName(): string {
    return convertClientTypeToName(this.getClientType());
  }

  abstract getFBClientType(): ClientType;
  abstract getWeavepassClientType(): ClientType;
  abstract getSAClientType(): ClientType;
}

export class ClientTypeServiceAndroidGoogleplay extends ClientTypeService {
  getFBClientType = () => ClientType.AndroidGoogle;
  getWeavepassClientType = () => ClientType.AndroidGoogleWeavepass;
  getSAClientType = () => ClientType.AndroidGoogleStandalone;
}
