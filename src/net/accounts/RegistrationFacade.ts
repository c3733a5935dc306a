import type { ClassOf } from '#core/di/service';
import { NotSupportedException } from '#core/errors';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { Authenticator } from './authenticators';
import type { IConnectStrategy, IDeleteAccountStrategy, IRegistrationStrategy } from './strategies';

type Kind = ClassOf<Authenticator>;

/** Holds the strategies of each kind of authenticator. A later one takes the place of the former. */
export class RegistrationFacade {
  private readonly registrations = new Map<Kind, IRegistrationStrategy>();
  private readonly connects = new Map<Kind, IConnectStrategy>();
  private readonly deletions = new Map<Kind, IDeleteAccountStrategy>();

  setRegistrationStrategy(authenticatorType: Kind, strategy: IRegistrationStrategy) {
    this.registrations.set(authenticatorType, strategy);
  }

  setConnectStrategy(authenticatorType: Kind, strategy: IConnectStrategy) {
    this.connects.set(authenticatorType, strategy);
  }

  setDeleteAccountStrategy(authenticatorType: Kind, strategy: IDeleteAccountStrategy) {
    this.deletions.set(authenticatorType, strategy);
  }

  async register(authenticator: Authenticator, token?: CancellationToken) {
    return strategyFor(authenticator, this.registrations, 'Registration').register(authenticator, token);
  }

  async connect(authenticator: Authenticator, token?: CancellationToken) {
    return strategyFor(authenticator, this.connects, 'Connect').connect(authenticator, token);
  }

  async evaluateConnect(authenticator: Authenticator, token?: CancellationToken) {
    return strategyFor(authenticator, this.connects, 'Connect').evaluateConnect(authenticator, token);
  }

  /** A kind without a strategy has nothing to delete. */
  async deleteAccount(authenticator: Authenticator, token?: CancellationToken) {
    await this.deletions.get(authenticator.constructor)?.delete(authenticator, token);
  }
}
export { RegistrationFacade as IRegistrationFacade };

function strategyFor<T>(authenticator: Authenticator, strategies: ReadonlyMap<Kind, T>, what: string): T {
  const strategy = strategies.get(authenticator.constructor);
  if (!strategy) throw new NotSupportedException(`${what} is not supported for ${authenticator.toString()}`);
  return strategy;
}
