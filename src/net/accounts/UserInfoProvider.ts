import type { CancellationToken } from '#core/tasks/CancellationToken';

/** Brings the player's age from the age gate, which stands above the accounts. */
export class UserInfoProvider {
  constructor(
    private readonly userAgeConsentFunc: (asksPlayer: boolean, token?: CancellationToken) => Promise<number>,
  ) {}

  getUserAgeAsync(asksPlayer: boolean, token?: CancellationToken) {
    return this.userAgeConsentFunc(asksPlayer, token);
  }
}
export { UserInfoProvider as IUserInfoProvider };
