import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ExponentialRetryPolicy } from '#core/tasks/ExponentialRetryPolicy';
import { UserServiceConnectionException, UserServiceUnavailableException } from '../accountErrors';
import { UserServiceApplicationConfig } from '../accountRecords';
import {
  type Authenticator,
  FacebookAccessTokenAuthenticator,
  FacebookSignedRequestAuthenticator,
} from '../authenticators';
import { IRegistrationFacade } from '../RegistrationFacade';
import {
  ConnectStrategyBase,
  type IRegistrationStrategy,
  RetryingRegistrationStrategy,
  tokenOf,
  toRegistrationResult,
} from '../strategies';
import { FacebookRegistrationService } from './FacebookRegistrationService';

const family = 'Facebook';

abstract class FacebookRegistrationStrategy implements IRegistrationStrategy {
  private readonly app = inject(UserServiceApplicationConfig, family).applicationName;
  protected readonly service = inject(FacebookRegistrationService);
  protected abstract readonly send: FacebookRegistrationService['registerWithAccessTokenAsync'];

  async register(authenticator: Authenticator, token?: CancellationToken) {
    return toRegistrationResult(await this.send(this.app, tokenOf(authenticator), token));
  }
}
export class FacebookAccessTokenRegistrationStrategy extends FacebookRegistrationStrategy {
  protected readonly send = this.service.registerWithAccessTokenAsync;
}
export class FacebookSignedRequestRegistrationStrategy extends FacebookRegistrationStrategy {
  protected readonly send = this.service.registerWithSignedRequestAsync;
}

export class RetryingFacebookRegistrationStrategy extends RetryingRegistrationStrategy {
  protected readonly passingFailures = [UserServiceConnectionException, UserServiceUnavailableException];
}

abstract class FacebookConnectStrategy extends ConnectStrategyBase {
  private readonly app = inject(UserServiceApplicationConfig, family).applicationName;
  protected readonly service = inject(FacebookRegistrationService);
  protected abstract readonly send: FacebookRegistrationService['connectWithAccessTokenAsync'];
  protected abstract readonly ask: FacebookRegistrationService['evaluateConnectWithAccessTokenAsync'];

  protected doConnect(sessionToken: string, authenticator: Authenticator, token?: CancellationToken) {
    return this.send(this.app, sessionToken, tokenOf(authenticator), token);
  }

  protected doEvaluate(sessionToken: string, authenticator: Authenticator, token?: CancellationToken) {
    return this.ask(this.app, sessionToken, tokenOf(authenticator), token);
  }
}
export class FacebookAccessTokenConnectStrategy extends FacebookConnectStrategy {
  protected readonly send = this.service.connectWithAccessTokenAsync;
  protected readonly ask = this.service.evaluateConnectWithAccessTokenAsync;
}
export class FacebookSignedRequestConnectStrategy extends FacebookConnectStrategy {
  protected readonly send = this.service.connectWithSignedRequestAsync;
  protected readonly ask = this.service.evaluateConnectWithSignedRequestAsync;
}

export class FacebookRegistrationWiring {
  constructor(
    registrationFacade = inject(IRegistrationFacade),
    accessTokenRegistrationStrategy = new RetryingFacebookRegistrationStrategy(
      new FacebookAccessTokenRegistrationStrategy(),
      new ExponentialRetryPolicy(),
    ),
    accessTokenConnectStrategy = new FacebookAccessTokenConnectStrategy(),
    signedRequestRegistrationStrategy = new FacebookSignedRequestRegistrationStrategy(),
    signedRequestConnectStrategy = new FacebookSignedRequestConnectStrategy(),
  ) {
    registrationFacade.setRegistrationStrategy(FacebookAccessTokenAuthenticator, accessTokenRegistrationStrategy);
    registrationFacade.setConnectStrategy(FacebookAccessTokenAuthenticator, accessTokenConnectStrategy);
    registrationFacade.setRegistrationStrategy(FacebookSignedRequestAuthenticator, signedRequestRegistrationStrategy);
    registrationFacade.setConnectStrategy(FacebookSignedRequestAuthenticator, signedRequestConnectStrategy);
  }
}

export class FacebookRegistrationModule extends Module {
  constructor(
    private readonly baseUrl: string,
    private readonly applicationName: string,
  ) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder
      .registerInstance(new UserServiceApplicationConfig(this.applicationName))
      .keyed(UserServiceApplicationConfig, family);
    builder.registerType(FacebookRegistrationService, this.baseUrl).singleInstance();
    builder.registerType(FacebookRegistrationWiring).autoActivate();
  }
}
