import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ConnectEvaluation, RegistrationResponse } from '../accountRecords';
import { AccountTokenAuthenticator, type Authenticator } from '../authenticators';
import { IRegistrationFacade } from '../RegistrationFacade';
import { ServiceClient } from '../ServiceClient';
import { ConnectStrategyBase, type IRegistrationStrategy, tokenOf, toRegistrationResult } from '../strategies';

const folder = '/account-user-registration-service';

export class AccountTokenRegistrationService extends ServiceClient {
  registerAsync(accountToken: string, token?: CancellationToken) {
    const call = { name: 'AccountToken RegisterAsync', path: `${folder}/registration/token`, body: { accountToken } };
    return this.askAsync(RegistrationResponse, call, token);
  }

  connectAsync(sessionToken: string, accountToken: string, token?: CancellationToken) {
    const path = `${folder}/v2/connect/token`;
    return this.tellAsync({ name: 'AccountToken ConnectAsync', path, body: { accountToken }, sessionToken }, token);
  }

  evaluateConnectAsync(sessionToken: string, accountToken: string, token?: CancellationToken) {
    const path = `${folder}/v2/connect/evaluation/token`;
    const call = { name: 'AccountToken EvaluateConnectAsync', path, body: { accountToken }, sessionToken };
    return this.askAsync(ConnectEvaluation, call, token);
  }
}

export class AccountTokenRegistrationStrategy implements IRegistrationStrategy {
  private readonly service = inject(AccountTokenRegistrationService);

  async register(authenticator: Authenticator, token?: CancellationToken) {
    return toRegistrationResult(await this.service.registerAsync(tokenOf(authenticator), token));
  }
}

export class AccountTokenConnectStrategy extends ConnectStrategyBase {
  private readonly service = inject(AccountTokenRegistrationService);

  protected doConnect(sessionToken: string, authenticator: Authenticator, token?: CancellationToken) {
    return this.service.connectAsync(sessionToken, tokenOf(authenticator), token);
  }

  protected doEvaluate(sessionToken: string, authenticator: Authenticator, token?: CancellationToken) {
    return this.service.evaluateConnectAsync(sessionToken, tokenOf(authenticator), token);
  }
}

export class AccountTokenWiring {
  constructor(registrationFacade = inject(IRegistrationFacade)) {
    registrationFacade.setRegistrationStrategy(AccountTokenAuthenticator, new AccountTokenRegistrationStrategy());
    registrationFacade.setConnectStrategy(AccountTokenAuthenticator, new AccountTokenConnectStrategy());
  }
}

export class AccountTokenModule extends Module {
  constructor(private readonly baseUrl: string) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerType(AccountTokenRegistrationService, this.baseUrl).singleInstance();
    builder.registerType(AccountTokenWiring).autoActivate();
  }
}
