import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ExponentialRetryPolicy } from '#core/tasks/ExponentialRetryPolicy';
import { UserServiceConnectionException } from '../accountErrors';
import { RegistrationResponse } from '../accountRecords';
import { type Authenticator, StandaloneUserAuthenticator } from '../authenticators';
import { IAuthorizationFacade } from '../AuthorizationFacade';
import { IAuthenticationContextProvider } from '../IAuthenticationContextProvider';
import { IRegistrationFacade } from '../RegistrationFacade';
import { ServiceClient } from '../ServiceClient';
import {
  type IDeleteAccountStrategy,
  type IRegistrationStrategy,
  RetryingRegistrationStrategy,
  toRegistrationResult,
} from '../strategies';

const folder = '/standalone-user-registration-service';

export class StandaloneRegistrationService extends ServiceClient {
  registrationAsync(body: object, token?: CancellationToken) {
    const call = { name: 'Standalone RegistrationAsync', path: `${folder}/registration`, body };
    return this.askAsync(RegistrationResponse, call, token);
  }

  deleteCredentialAsync(sessionToken: string, token?: CancellationToken) {
    return this.tellAsync({ name: 'Standalone DeleteCredentialAsync', path: `${folder}/delete`, sessionToken }, token);
  }
}

export class StandaloneRegistrationStrategy implements IRegistrationStrategy {
  private readonly service = inject(StandaloneRegistrationService);
  private readonly contextProvider = inject(IAuthenticationContextProvider);

  async register(_authenticator: Authenticator, token?: CancellationToken) {
    const body = await this.contextProvider.getRegistrationRequestBody();
    return toRegistrationResult(await this.service.registrationAsync(body, token));
  }
}

export class RetryingStandaloneRegistrationStrategy extends RetryingRegistrationStrategy {
  protected readonly passingFailures = [UserServiceConnectionException];
}

export class StandaloneDeleteAccountStrategy implements IDeleteAccountStrategy {
  private readonly service = inject(StandaloneRegistrationService);
  private readonly authorizationFacade = inject(IAuthorizationFacade);

  async delete(_authenticator: Authenticator, token?: CancellationToken) {
    await this.service.deleteCredentialAsync(await this.authorizationFacade.getSessionTokenAsync(token), token);
  }
}

export class StandaloneUserServiceWiring {
  constructor(
    registrationFacade = inject(IRegistrationFacade),
    standaloneUserRegistrationStrategy = new RetryingStandaloneRegistrationStrategy(
      new StandaloneRegistrationStrategy(),
      new ExponentialRetryPolicy(),
    ),
    deleteAccountStrategy = new StandaloneDeleteAccountStrategy(),
  ) {
    registrationFacade.setRegistrationStrategy(StandaloneUserAuthenticator, standaloneUserRegistrationStrategy);
    registrationFacade.setDeleteAccountStrategy(StandaloneUserAuthenticator, deleteAccountStrategy);
  }
}

export class StandaloneUserModule extends Module {
  constructor(private readonly baseUrl: string) {
    super();
  }

  load(builder: ContainerBuilder) {
    builder.registerType(StandaloneRegistrationService, this.baseUrl).singleInstance();
    builder.registerType(StandaloneUserServiceWiring).autoActivate();
  }
}
