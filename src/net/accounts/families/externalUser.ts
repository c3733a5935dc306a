import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { NotSupportedException } from '#core/errors';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { RegistrationResponse } from '../accountRecords';
import { type Authenticator, ExternalUserAuthenticator } from '../authenticators';
import { IRegistrationFacade } from '../RegistrationFacade';
import { ServiceClient } from '../ServiceClient';
import {
  ConnectStrategyBase,
  IConnectStrategy,
  type IRegistrationStrategy,
  tokenOf,
  toRegistrationResult,
} from '../strategies';

const folder = '/external-user-registration-service';

export class ExternalUserRegistrationService extends ServiceClient {
  registerWithExternalTokenAsync(externalToken: string, token?: CancellationToken) {
    const call = {
      name: 'External RegisterWithExternalTokenAsync',
      path: `${folder}/registration`,
      body: { externalToken },
    };
    return this.askAsync(RegistrationResponse, call, token);
  }

  connectAsync(externalToken: string, sessionToken: string, token?: CancellationToken) {
    const call = { name: 'External ConnectAsync', path: `${folder}/connect`, body: { externalToken }, sessionToken };
    return this.tellAsync(call, token);
  }
}

export class ExternalUserRegistrationStrategy implements IRegistrationStrategy {
  private readonly service = inject(ExternalUserRegistrationService);

  /** An external user has an account elsewhere, and is never new. */
  async register(authenticator: Authenticator, token?: CancellationToken) {
    const { loginToken } = await this.service.registerWithExternalTokenAsync(tokenOf(authenticator), token);
    return toRegistrationResult({ loginToken, firstRegistration: false });
  }
}

export class ExternalUserConnectStrategy extends ConnectStrategyBase {
  private readonly service = inject(ExternalUserRegistrationService);

  protected doConnect(sessionToken: string, authenticator: Authenticator, token?: CancellationToken) {
    return this.service.connectAsync(tokenOf(authenticator), sessionToken, token);
  }

  protected doEvaluate(): never {
    throw new NotSupportedException('Evaluate Connect for External user is not supported.');
  }
}

export class ExternalUserWiring {
  constructor(registrationFacade = inject(IRegistrationFacade)) {
    registrationFacade.setRegistrationStrategy(ExternalUserAuthenticator, new ExternalUserRegistrationStrategy());
  }
}

export class ExternalUserRegistrationModule extends Module {
  constructor(private readonly baseUrl: string) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerType(ExternalUserRegistrationService, this.baseUrl).singleInstance();
    builder.registerType(ExternalUserConnectStrategy).as(IConnectStrategy);
    builder.registerType(ExternalUserWiring).autoActivate();
  }
}
