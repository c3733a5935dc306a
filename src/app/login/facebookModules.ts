import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import { type IDeviceStorage, MemoryStorage } from '#core/storage/IDeviceStorage';
import { CredentialType } from '#framework/enums/CredentialType';
import { FacebookApiWrapper } from '#net/accounts/social/FacebookApiWrapper';
import { FacebookModule } from '#net/accounts/social/FacebookModule';
import { FacebookSessionStorage } from '#net/accounts/social/FacebookSessionStorage';
import { WrapperFacebook } from '#net/accounts/social/WrapperFacebook';
import { AuthenticationFlowException, HostSignInException, IAccountSignIn } from './AuthenticationUserContext';
import { FacebookSignIn } from './FacebookSignIn';

/** The game starts and plays without the network's script; only a page that has loaded it offers this sign-in. */
export class WebFacebookModule extends FacebookModule {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(FacebookSessionStorage, 'FacebookSessions', openTabStorage()).singleInstance();
    builder.registerType(FacebookApiWrapper).asSelf().as(WrapperFacebook).singleInstance();
    if ('FB' in globalThis) builder.registerType(FacebookSignIn).keyed(IAccountSignIn, CredentialType.SocialNetwork);
  }
}

/** The Facebook wrapper of phones, where the shell signs the player in and out. */
export class NativeFacebookWrapper extends WrapperFacebook {
  private readonly host = inject(ExternalApi);

  override async authenticate(permissions: readonly string[], isForced = false) {
    if (this.host.isFbConnected()) return super.authenticate(permissions, isForced);
    const Failure = this.host.connectToFacebook() ? HostSignInException : AuthenticationFlowException;
    throw new Failure("Waiting for wrapper's result of connecting through Facebook.");
  }

  override async logout() {
    // The next player on this phone must not find the former one's token.
    this.forgetSession();
    this.host.logout();
  }
}

export class NativeFacebookModule extends FacebookModule {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(NativeFacebookWrapper).as(WrapperFacebook).singleInstance();
    builder.registerType(FacebookSignIn).keyed(IAccountSignIn, CredentialType.SocialNetwork);
  }
}

/** Returns the storage of the browser's tab, or one in memory when the browser blocks it or cannot read it. */
function openTabStorage(): IDeviceStorage {
  try {
    sessionStorage.getItem(''); // some browsers fail only here
    return sessionStorage;
  } catch {
    return new MemoryStorage();
  }
}
