import { InvalidOperationException } from '#core/errors';
import { isSessionError } from '../pipeline/apiErrors';

/** The result codes of the friends service. */
export const DwrException = { LIMITED_HIS_FRIENDS: 2002 } as const;

const SUCCESS = 0;
const SERVER_ERROR = 500;
const knownResults: readonly number[] = [SUCCESS, SERVER_ERROR, ...Object.values(DwrException)];

export class FriendRequestResult {
  constructor(public requestResult = 0) {}

  get hasUnknownResult(): boolean {
    return !knownResults.includes(this.requestResult) && !isSessionError(this.requestResult);
  }
}

export function throwIfRefused({ requestResult }: FriendRequestResult) {
  if (requestResult) throw new InvalidOperationException(`The friends service answered ${requestResult}`);
}
