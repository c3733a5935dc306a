import { service } from '#core/di/service';
import { Exception } from '#core/errors';

export class WeavepassId {
  constructor(readonly token: string) {}
}

/** The sign-in of the account product, as its host offers it. */
export interface IWeavepass {
  logout(): Promise<void>;
}
export const IWeavepass = service<IWeavepass>('IWeavepass');

export class WeavepassException extends Exception {
  constructor(message: string, innerException?: unknown) {
    super(message, { cause: innerException });
  }
}

export class WeavepassExitCodeException extends WeavepassException {
  constructor(
    readonly code: string,
    readonly description: string,
  ) {
    super(`${code} : ${description}`);
  }
}

export class WeavepassUserCanceledException extends WeavepassExitCodeException {
  constructor(description: string) {
    super('USER_CANCELED', description);
  }
}
