import { Exception } from '#core/errors';

export class FacebookException extends Exception {}
export class FacebookUserCancelledException extends FacebookException {}
export class FacebookUnauthorizedCallException extends FacebookException {
  constructor(message = 'The player is not signed in to Facebook, or has not allowed this') {
    super(message);
  }
}
