import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { AuthorizationContextProvider } from './AuthorizationContextProvider';
import { AuthorizationFacade } from './AuthorizationFacade';
import { AuthorizedHttpServiceDecorator } from './AuthorizedHttpServiceDecorator';
import { CredentialLogoutStrategy } from './CredentialLogoutStrategy';
import { DeviceAuthenticationContextProvider } from './DeviceAuthenticationContextProvider';
import { AccountTokenModule } from './families/accountToken';
import { ExternalUserRegistrationModule } from './families/externalUser';
import { FacebookRegistrationModule } from './families/facebook';
import { AppleIdTokenModule, GoogleIdTokenModule } from './families/idToken';
import { StandaloneUserModule } from './families/standalone';
import { IAuthenticationContextProvider } from './IAuthenticationContextProvider';
import { LoginService, LoginTrackingService } from './LoginService';
import { RegistrationFacade } from './RegistrationFacade';
import { TrackLoginStrategy } from './TrackLoginStrategy';
import { UserInfoClient } from './UserInfoClient';
import { UserServiceFacade } from './UserServiceFacade';

/** The user service with all ways of signing in. A build derives its own, which adds the tracking and the age gate. */
export class UserServiceWirelockModule extends Module {
  constructor(
    private readonly baseUrl: string,
    private readonly applicationName: string,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    const { baseUrl, applicationName } = this;
    builder.registerType(DeviceAuthenticationContextProvider).as(IAuthenticationContextProvider).singleInstance();
    builder.registerType(AuthorizationContextProvider).singleInstance();
    builder.registerType(LoginService, baseUrl).singleInstance();
    builder.registerType(AuthorizationFacade).singleInstance();
    builder.registerType(AuthorizedHttpServiceDecorator).singleInstance();
    builder.register(UserInfoClient, () => new UserInfoClient(baseUrl, new AuthorizedHttpServiceDecorator()));
    builder.register(
      LoginTrackingService,
      () => new LoginTrackingService(baseUrl, new AuthorizedHttpServiceDecorator()),
    );
    builder.registerType(RegistrationFacade).singleInstance();
    builder.registerType(CredentialLogoutStrategy);
    builder.registerType(UserServiceFacade).singleInstance();

    builder.registerModule(new StandaloneUserModule(baseUrl));
    builder.registerModule(new ExternalUserRegistrationModule(baseUrl));
    builder.registerModule(new AccountTokenModule(baseUrl));
    builder.registerModule(new FacebookRegistrationModule(baseUrl, applicationName));
    builder.registerModule(new AppleIdTokenModule(baseUrl, applicationName));
    builder.registerModule(new GoogleIdTokenModule(baseUrl, applicationName));
  }
}

/** The variant that tracks its sign-ins by itself. */
export class UserServiceWirelockModuleWeb extends UserServiceWirelockModule {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(TrackLoginStrategy);
  }
}
