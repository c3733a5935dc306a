import { Exception } from '#core/errors';
import type { Authenticator } from './authenticators';

/** A call to the user service failed. As it is, it stands for a refusal or an answer that cannot be read. */
export class UserServiceException extends Exception {
  constructor(
    readonly operation: string,
    reason: string,
    readonly statusCode = 0,
    cause?: unknown,
  ) {
    super(`${operation} failed: ${reason}`, { cause });
  }
}
/** No answer came. */
export class UserServiceConnectionException extends UserServiceException {}
/** The service answered with a server error. */
export class UserServiceUnavailableException extends UserServiceException {}
/** The service does not accept the token, or there is none. */
export class UnauthorizedException extends UserServiceException {}

export class ConnectUnavailableException extends Exception {
  constructor(readonly targetUserAuthenticator: Authenticator) {
    super(`Connect unavailable for specified accounts pair. Target user ${targetUserAuthenticator.toString()}`);
  }
}
