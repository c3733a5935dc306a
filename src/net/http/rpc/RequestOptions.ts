import { ValueRecord } from '#core/records/ValueRecord';

export class RequestOptions extends ValueRecord {
  constructor(
    /** A GET is sent again after a server error or an answer that broke off. */
    public isRetryAllowed = false,
    /** The request does not name the player. */
    public isSessionLess = false,
  ) {
    super();
  }

  static create(isRetryAllowed: boolean, isSessionLess = false) {
    return new RequestOptions(isRetryAllowed, isSessionLess);
  }
}
