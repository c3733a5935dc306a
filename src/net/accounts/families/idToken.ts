import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ConnectEvaluation, RegistrationResponse, UserServiceApplicationConfig } from '../accountRecords';
import { AppleIdToken, type Authenticator, GoogleIdToken } from '../authenticators';
import { IAuthorizationFacade } from '../AuthorizationFacade';
import { IRegistrationFacade } from '../RegistrationFacade';
import { ServiceClient } from '../ServiceClient';
import { type IConnectStrategy, type IRegistrationStrategy, tokenOf, toRegistrationResult } from '../strategies';

/** The families that sign in with an id token. Each is the key of its service and of its application's name. */
type Family = 'Apple' | 'Google';

export class IdTokenRegistrationService extends ServiceClient {
  private readonly authorizationFacade = inject(IAuthorizationFacade);

  constructor(
    baseUrl: string,
    private readonly family: Family,
  ) {
    super(baseUrl);
  }

  registerWithIdTokenAsync(applicationName: string, idToken: string, token?: CancellationToken) {
    const path = `registration/${encodeURIComponent(applicationName)}/idtoken`;
    return this.askAsync(RegistrationResponse, this.callOf('RegisterWithIdTokenAsync', path, idToken), token);
  }

  async connectWithIdTokenAsync(applicationName: string, idToken: string, token?: CancellationToken) {
    const path = `v2/connect/${encodeURIComponent(applicationName)}/idtoken`;
    const sessionToken = await this.authorizationFacade.getSessionTokenAsync(token);
    return this.tellAsync(this.callOf('ConnectWithIdTokenAsync', path, idToken, sessionToken), token);
  }

  async evaluateConnectWithIdTokenAsync(applicationName: string, idToken: string, token?: CancellationToken) {
    const path = `v2/connect/${encodeURIComponent(applicationName)}/evaluation/idtoken`;
    const sessionToken = await this.authorizationFacade.getSessionTokenAsync(token);
    return this.askAsync(
      ConnectEvaluation,
      this.callOf('EvaluateConnectWithIdTokenAsync', path, idToken, sessionToken),
      token,
    );
  }

  private callOf(operation: string, path: string, idToken: string, sessionToken?: string) {
    const folder = `/${this.family.toLowerCase()}-user-registration-service`;
    return { name: `${this.family} ${operation}`, path: `${folder}/${path}`, body: { idToken }, sessionToken };
  }
}

abstract class IdTokenStrategy {
  protected readonly service: IdTokenRegistrationService;
  protected readonly applicationName: string;

  constructor(family: Family) {
    this.service = inject(IdTokenRegistrationService, family);
    this.applicationName = inject(UserServiceApplicationConfig, family).applicationName;
  }
}

export class IdTokenRegistrationStrategy extends IdTokenStrategy implements IRegistrationStrategy {
  async register(authenticator: Authenticator, token?: CancellationToken) {
    return toRegistrationResult(
      await this.service.registerWithIdTokenAsync(this.applicationName, tokenOf(authenticator), token),
    );
  }
}

export class IdTokenConnectStrategy extends IdTokenStrategy implements IConnectStrategy {
  async connect(authenticator: Authenticator, token?: CancellationToken) {
    return this.service.connectWithIdTokenAsync(this.applicationName, tokenOf(authenticator), token);
  }

  async evaluateConnect(authenticator: Authenticator, token?: CancellationToken) {
    return this.service.evaluateConnectWithIdTokenAsync(this.applicationName, tokenOf(authenticator), token);
  }
}

export class AppleIdTokenStrategiesInstaller {
  constructor(registrationFacade = inject(IRegistrationFacade)) {
    registrationFacade.setRegistrationStrategy(AppleIdToken, new IdTokenRegistrationStrategy('Apple'));
    registrationFacade.setConnectStrategy(AppleIdToken, new IdTokenConnectStrategy('Apple'));
  }
}

export class GoogleIdTokenWiring {
  constructor(registrationFacade = inject(IRegistrationFacade)) {
    registrationFacade.setRegistrationStrategy(GoogleIdToken, new IdTokenRegistrationStrategy('Google'));
    registrationFacade.setConnectStrategy(GoogleIdToken, new IdTokenConnectStrategy('Google'));
  }
}

abstract class IdTokenModule extends Module {
  protected abstract readonly family: Family;
  protected abstract readonly wiring: new () => object;

  constructor(
    private readonly baseUrl: string,
    private readonly applicationName: string,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    const { family } = this;
    builder
      .registerInstance(new UserServiceApplicationConfig(this.applicationName))
      .keyed(UserServiceApplicationConfig, family);
    builder
      .registerType(IdTokenRegistrationService, this.baseUrl, family)
      .keyed(IdTokenRegistrationService, family)
      .singleInstance();
    builder.registerType(this.wiring).autoActivate();
  }
}

export class AppleIdTokenModule extends IdTokenModule {
  protected readonly family = 'Apple';
  protected readonly wiring = AppleIdTokenStrategiesInstaller;
}

export class GoogleIdTokenModule extends IdTokenModule {
  protected readonly family = 'Google';
  protected readonly wiring = GoogleIdTokenWiring;
}
